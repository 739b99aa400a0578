#include <network.pb.h>

#include "engine/audio/Voice.h"
#include "game/account/LoginUIModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/screen/MainUICtrl.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

struct MainScreen : testing::Test {
    TestGame game;

    MainScreen()
    {
        GameProto::Essential_data essential;
        essential.set_level(1);
        PlayerModel::LoadGameDataFromServer(1000, 500, {}, essential, {}, 0);
        MapMgr::LoadGameDataFromLocalCache();
        game.Show("MainUI");
    }
    void Reach(int32_t level)
    {
        while (PlayerData::Level() < level) PlayerData::SetCurrentExp(game.Row<RoleExpData>(PlayerData::Level()).exp);
        game.Step(0.5);
    }
};

TEST_F(MainScreen, ShowsMoreButtonsAtHigherLevels)
{
    EXPECT_EQ(game.Text("MainUI/level"), "1");
    EXPECT_EQ(dynamic_cast<MainUICtrl*>(UIMgr::CurrentUI())->handbookIcon->Parent()->Name(), "handbookButton");
    game.Step(1);
    EXPECT_TRUE(game.Visible("MainUI/hintBack"));
    EXPECT_FALSE(game.Visible("MainUI/expandButton"));
    const auto* adventure = engine::Scene::Root()->FindBelow("chapterIcon")->Get<Image>();
    EXPECT_TRUE(adventure->look) << "Adventure is not grey, although it opens later";
    Reach(5);
    EXPECT_FALSE(adventure->look);
    EXPECT_FALSE(engine::Scene::Root()->FindBelow("chapterRedDot")->Get<Image>()->look) << "its dot will be grey";
    EXPECT_TRUE(game.Visible("MainUI/hintBack"));
    Reach(6);
    EXPECT_EQ(game.Text("MainUI/level"), "6");
    EXPECT_FALSE(game.Visible("MainUI/hintBack"));
    EXPECT_TRUE(game.Visible("MainUI/expandButton"));

    PlayerData::SetCurrentExp(7);
    game.Step(0.5);
    EXPECT_EQ(game.Text("MainUI/scoreValueText"), "7");
    game.Picture("main_experience");

    int32_t needed = game.Row<RoleExpData>(6).exp;
    PlayerData::SetCurrentExp(needed - 1);
    game.Step(0.5);
    PlayerData::SetCurrentExp(needed + 3);
    game.Step(0.1);
    EXPECT_LE(std::stoi(game.Text("MainUI/scoreValueText")), 3)
        << "the counter of the new level does not begin at its start";
}

TEST_F(MainScreen, CelebratesANewLevelOnceThePlayerSeesIt)
{
    auto cheers = [] { return std::ranges::count(engine::Voice::Heard(), "sfx_stars_appear"); };
    game.Show("MailUI");
    Reach(6);
    EXPECT_EQ(cheers(), 0) << "a window is in front of the star";
    game.Tap("MailUI/closeButton");
    game.Picture("main_new_level");
    game.Step(1);
    EXPECT_EQ(cheers(), 1);
}

TEST_F(MainScreen, AtTheLastLevelTheBarShowsNoExperience)
{
    PlayerData::SetCurrentExp(100'000'000);
    game.Step(1);
    EXPECT_EQ(game.Text("MainUI/scoreValueText"), L10NMgr::GetText(Words::LevelMax));
}

TEST_F(MainScreen, ItsHintIsDrawnAboveOnlyTheFirstLesson)
{
    const Canvas* hint = dynamic_cast<MainUICtrl*>(UIMgr::CurrentUI())->mergeHint;
    EXPECT_FALSE(hint->IsOn()) << "the hint shows while the island loads";
    TutorialModel::InitTutorialData("");
    TutorialModel::ShowCurrentStep(TutorialSection::Save);
    game.Step(0.1);
    EXPECT_TRUE(hint->IsOn());
    game.Show("SettingUI");
    EXPECT_FALSE(hint->IsOn());
}

TEST(ChapterButton, HasARedDotOnceWhenAllDragonsSleep)
{
    constexpr int32_t house = 30101, dragon = 50102;
    SmallMap game({"h.."}, {{'h', house}});
    game.Row<MapObjectData>(house).objectType = MapObject::SleepBuilding_ObjectType;
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    PlayerData::SetCurrentAP(0);
    game.Show("MainUI");
    game.Build();
    MapObject* sleeper = MapMgr::AddMapObjectOnPosition(Point(1, 0), dragon);
    PlayerData::SetCurrentAP(9);
    EXPECT_FALSE(game.Visible("MainUI/chapterRedDot"));
    sleeper->worker.SetCurrentAP(0);
    sleeper->sleeper.GoTo(*game.At(0, 0));
    sleeper->SwitchStatus(StatusName::EnterHomeAnimation);
    game.Step(2);
    EXPECT_TRUE(game.Visible("MainUI/chapterRedDot"));
    PlayerData::SetCurrentAP(8);
    EXPECT_FALSE(game.Visible("MainUI/chapterRedDot"));
}

TEST(ChapterButton, HasARedDotWhenThePlayerComesHomeAndAllDragonsSleep)
{
    constexpr int32_t house = 30101, dragon = 50102;
    SmallMap game({"h.."}, {{'h', house}});
    MapObjectGameData home{.id = house};
    home.sleep_TimeStamp = TimerMgr::GetMillisecond() + 60'000;
    home.sleeper_List = {{dragon, 1}};
    game.snapshot.objects.entityList = {{.id = dragon, .only_id = 1}, home};
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    PlayerData::SetCurrentAP(9);
    GlobalVariable::SetGameState(GameState::ChooseLevelMode);
    game.Show("MainUI");
    game.Build();
    EXPECT_TRUE(game.Visible("MainUI/chapterRedDot"));
}

TEST_F(MainScreen, OpensNoPanelBelowItsLevel)
{
    auto* screen = UIMgr::GetUI<MainUICtrl>(UIDef::MainUI);
    Reach(9);
    EXPECT_FALSE(screen->Go(UIDef::LeagueUI));
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LeagueUI));
    Reach(10);
    EXPECT_TRUE(screen->Go(UIDef::LeagueUI));
}

TEST_F(MainScreen, TapsOnBarsAndAvatarOpenTheirPanels)
{
    const std::pair<const char*, std::string_view> ways[] = {{"MainUI/goldBar/button", UIDef::ItemInfoUI},
                                                             {"MainUI/stoneBar/icon", UIDef::ItemInfoUI},
                                                             {"MainUI/avatarButton", UIDef::UserInforUI}};
    for (auto [counter, panel] : ways) {
        game.driver->Tap(game.driver->PlaceOf(counter));
        game.Step(0.5);
        EXPECT_TRUE(UIMgr::IsOpen(panel)) << counter;
        UIMgr::HideUI(panel);
        game.Step(0.1);
    }
}

TEST_F(MainScreen, FoldsItsMenuWhenAPanelOpens)
{
    Reach(6);
    game.Tap("MainUI/expandButton");
    EXPECT_TRUE(game.Visible("MainUI/hideAllButton"));
    game.Show("ConfirmUI");
    EXPECT_FALSE(game.Visible("MainUI/hideAllButton"));
    UIMgr::HideUI("ConfirmUI");
    game.Step(1);
    game.driver->Tap("MainUI/expandButton");
    game.Show("ConfirmUI");  // while the menu unfolds
    EXPECT_FALSE(game.Visible("MainUI/hideAllButton"));
    UIMgr::HideUI("ConfirmUI");
    game.Tap("MainUI/expandButton");
    UIMgr::ShowUI("ConfirmUI");
    engine::Tweens::KillFinite();  // a reload ends the folding halfway
    UIMgr::HideUI("ConfirmUI");
    game.Show("ConfirmUI");
    EXPECT_FALSE(game.Visible("MainUI/hideAllButton"));
}

TEST_F(MainScreen, CanBeHiddenAndShownAgain)
{
    Reach(6);
    const engine::Vec2 menu = game.driver->PlaceOf("MainUI/expandButton");
    game.driver->Drag(menu, menu + engine::Vec2(0, 15), 0.1);  // a tap with a finger that slips
    game.Step(1);
    game.Tap("MainUI/hideAllButton");
    EXPECT_FALSE(game.Visible("MainUI/goldBar"));
    game.Tap("MainUI/showAllButton");
    EXPECT_TRUE(game.Visible("MainUI/goldBar"));
    EXPECT_FALSE(game.Visible("MainUI/showAllButton"));
    game.Tap("MainUI/hideAllButton");
    game.driver->Press(engine::Key::Escape);
    game.Step(0.1);
    EXPECT_TRUE(game.Visible("MainUI/goldBar"));
}

TEST_F(MainScreen, ShowsTheNewValuesAfterAReload)
{
    GameProto::Essential_data essential;
    essential.set_level(3);
    essential.set_coin(70);
    PlayerModel::LoadGameDataFromServer(1000, 500, {}, essential, {}, 0);
    LoginUIModel::StartGame();
    EXPECT_EQ(game.Text("MainUI/goldBar/text"), "70");
    EXPECT_EQ(game.Text("MainUI/level"), "3");
}

}  // namespace
