#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "game/map/MapMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

// Every template of the game, in the order of the files in assets/ui.
static std::vector<std::string> AllTemplates()
{
    std::vector<std::string> names;
    for (const auto& file : engine::Resources::LoadFolder<engine::TextAsset>("ui")) {
        for (const std::string& line : engine::text::Split(file->text, '\n')) {
            if (line.empty() || line[0] == ' ' || line[0] == '#') continue;
            names.push_back(engine::text::Split(line, ' ').at(1));
        }
    }
    return names;
}

TEST(Panels, AndTipsAndBarsNameOnlyWhatThereIs)
{
    TestGame game;
    for (const std::string& name : AllTemplates()) {
        for (const std::string& problem : engine::Templates::Check(name)) ADD_FAILURE() << name << ": " << problem;
    }
}

TEST(Panels, AreCompleteAndOpenAgainAfterTheyWereClosed)
{
    TestGame game;
    MapMgr::LoadGameDataFromLocalCache();  // the main screen opens the island
    for (const std::string& name : AllTemplates()) {
        if (!name.ends_with("UI")) continue;
        SCOPED_TRACE(name);
        size_t logged = TestLog::Lines().size();
        for (int time = 0; time < 2; time++) {
            ASSERT_TRUE(game.Show(name));
            EXPECT_TRUE(game.Visible(name));
            if (time == 0) game.Picture(name);
            UIMgr::HideUI(name);
            game.Step(0.1);
            EXPECT_FALSE(game.Visible(name));
        }
        // Sprites, styles and actions that nobody knows are told there.
        for (; logged < TestLog::Lines().size(); logged++) {
            const engine::LogLine& line = TestLog::Lines()[logged];
            if (line.level != engine::LogLevel::Log) ADD_FAILURE() << line.text;
        }
    }
}
