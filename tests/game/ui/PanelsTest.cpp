#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "game/map/MapMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

// Every panel of the game, in the order of the files in assets/ui.
static std::vector<std::string> AllPanels()
{
    std::vector<std::string> panels;
    for (const auto& file : engine::Resources::LoadFolder<engine::TextAsset>("ui")) {
        for (const std::string& line : engine::text::Split(file->text, '\n')) {
            if (!line.starts_with("panel ")) continue;
            std::string name = line.substr(6, line.find(' ', 6) - 6);
            if (name.ends_with("UI")) panels.push_back(name);
        }
    }
    return panels;
}

TEST(Panels, AreCompleteAndOpenAgainAfterTheyWereClosed)
{
    TestGame game;
    MapMgr::LoadGameDataFromLocalCache();  // the main screen opens the island
    for (const std::string& name : AllPanels()) {
        SCOPED_TRACE(name);
        for (const std::string& problem : engine::Templates::Check(name)) ADD_FAILURE() << problem;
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
