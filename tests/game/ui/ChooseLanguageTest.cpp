#include "game/ui/ChooseLanguageUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(ChooseLanguageUI, PassesOnTheChoiceAndCloses)
{
    using enum LanguageTypeEnum;
    TestGame game;
    std::vector<LanguageTypeEnum> chosen;
    auto open = [&](LanguageChoose choose) {
        ChooseLanguageUI::Open(choose, [&](LanguageTypeEnum type) { chosen.push_back(type); });
        game.Step(1);
    };

    open(LanguageChoose::Game);
    game.Picture("ChooseLanguageUI_filled");
    EXPECT_EQ(game.Text("ChooseLanguageUI/row_1/countryName"), "英语");
    EXPECT_TRUE(game.Visible("ChooseLanguageUI/row_0/mask")) << "Chinese, the language in use, is not marked";
    EXPECT_FALSE(game.Visible("ChooseLanguageUI/row_1/mask"));
    game.Tap("ChooseLanguageUI/row_1/chooseLanguage");
    EXPECT_EQ(chosen, std::vector{English});
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ChooseLanguageUI));

    // For a new alliance, no language is marked as the current one.
    open(LanguageChoose::CreateLeague);
    EXPECT_EQ(game.Text("ChooseLanguageUI/title"), "选择语言");
    EXPECT_FALSE(game.Visible("ChooseLanguageUI/row_0/mask"));
    game.Tap("ChooseLanguageUI/closeButton");
    EXPECT_EQ(chosen.size(), 1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ChooseLanguageUI));
}
