#include <SDL2/SDL.h>

#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/desktop/Screenshot.h"
#include "engine/desktop/SdlPainter.h"
#include "engine/scene/Camera.h"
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

// Whether a button is meant to do nothing: the groups of rankings, and the empty places of a line-up.
static bool IsIdle(std::string_view button)
{
    return button == "basicRankBtn" || button == "funnyRankBtn" || button.starts_with("fiveLineUpButton");
}

TEST(Panels, TemplatesNameOnlyExistingParts)
{
    TestGame game;
    const size_t before = TestLog::Lines().size();
    // Read the templates anew, because each mistake is logged only once.
    for (const auto& file : engine::Resources::LoadFolder<engine::TextAsset>("ui")) {
        engine::Templates::Read(file->text, file->name);
    }
    std::set<std::string> names;
    for (const std::string& name : AllTemplates()) {
        EXPECT_TRUE(names.insert(name).second) << name << " stands twice in assets/ui";
        engine::Templates::Check(name);
    }
    for (size_t i = before; i < TestLog::Lines().size(); i++) ADD_FAILURE() << TestLog::Lines()[i].text;
}

TEST(Panels, MisspeltNamesInATemplateAreReported)
{
    TestGame game;
    engine::Templates::Read("panel Misspelt class=UIBase grow=/frame grows=/fram\n  btn frame click=Hid\n", "test");
    EXPECT_EQ(engine::Templates::Check("Misspelt").size(), 3u);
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
            const UIBase& panel = *UIMgr::GetUI<UIBase>(name);
            const bool isPage = typeid(panel) == typeid(UIBase);  // part of another panel
            const bool isAlone = name == "TestChapterUI" || name == "UploadLogUI" || name == "DescriptionWindowUI";
            EXPECT_TRUE(isPage || isAlone || panel.node->Get<Canvas>()->Order()) << "the panel lies below all others";
            if (time == 0) game.Picture(name);
            for (const Button* button : panel.node->GetAllWithin<Button>(Node::Hidden::Skip)) {
                const bool hasHandler = !button->click.Empty() || !button->action.empty();
                EXPECT_TRUE(hasHandler || IsIdle(button->node->Name())) << button->node->Name() << " does nothing";
            }
            UIMgr::HideUI(name);
            game.Step(0.1);
            EXPECT_FALSE(game.Visible(name));
        }
        // Unknown sprites, styles and actions appear in the log.
        for (; logged < TestLog::Lines().size(); logged++) {
            const engine::LogLine& line = TestLog::Lines()[logged];
            const bool isWindless =
                line.text.find("数据表里没有风产出") != std::string::npos;  // the map of TestChapterUI
            if (line.level != engine::LogLevel::Log && !isWindless) ADD_FAILURE() << line.text;
        }
    }
}

TEST(Panels, CloseWithEscapeIfTheyHaveACross)
{
    TestGame game;
    for (const std::string& name : AllTemplates()) {
        if (!name.ends_with("UI") || name == "MainUI") continue;
        game.Show(name);
        const UIBase& panel = *UIMgr::GetUI<UIBase>(name);
        bool hasCross = false;
        for (const Button* button : panel.node->GetAllWithin<Button>(Node::Hidden::Skip)) {
            const auto* picture = button->node->GetWithin<Image>();
            hasCross |= picture && picture->sprite == Sprites::Get("btn_close") && button->IsWithinReach();
        }
        const bool isPage = typeid(panel) == typeid(UIBase);  // part of another panel, which closes it
        if (hasCross && !isPage) {
            game.driver->Press(engine::Key::Escape);
            game.Step(1);
            EXPECT_FALSE(UIMgr::IsOpen(name)) << name;
            EXPECT_FALSE(UIMgr::IsOpen("QuitGameUI")) << name;
        }
        UIMgr::HideAllUI();
    }
}

// Draws the screen through SDL, as on a graphics card.
static engine::Picture TakeWithSdl()
{
    engine::Picture picture(1334, 750);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 1334, 750, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    {
        engine::SdlPainter painter(renderer);
        painter.BeginFrame();
        engine::Camera::DrawAll(painter);
        SDL_RenderFlush(renderer);
        painter.EndFrame();
    }
    for (int y = 0; y < picture.Height(); y++) {
        const uint32_t* row = static_cast<const uint32_t*>(surface->pixels) + y * surface->pitch / 4;
        for (int x = 0; x < picture.Width(); x++) {
            picture.Set(x, y, {uint8_t(row[x] >> 16), uint8_t(row[x] >> 8), uint8_t(row[x]), 255});
        }
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
    return picture;
}

TEST(Panels, LookAlikeWithAndWithoutAGraphicsCard)
{
    TestGame game;
    for (const char* name : {"SettingUI", "ShopUI"}) {
        ASSERT_TRUE(game.Show(name));
        // The two renderers smooth edges differently, so compare them at a tenth of the size.
        constexpr int width = 1334 / 10, height = 750 / 10;
        engine::Picture with = TakeWithSdl().Scaled(width, height);
        engine::Picture without = engine::Screenshot::Take().Scaled(width, height);
        int others = 0;
        for (int i = 0; i < width * height; i++) {
            engine::Pixel a = with.At(i % width, i / width), b = without.At(i % width, i / width);
            others += std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) > 24;
        }
        EXPECT_LT(others, 20) << name;
        UIMgr::HideUI(name);
    }
}
