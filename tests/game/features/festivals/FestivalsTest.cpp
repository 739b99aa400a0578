#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/net/NetAPI.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

using Type = MonthlyActivityType;
using Model = MonthlyActivityModel;

// A small island, and a server that announces festivals as the test says.
struct Calendar : SmallMap {
    Calendar() : SmallMap({"..."}) { GlobalVariable::SetGameState(GameState::MainSceneMode); }
    // Has the server announce a festival of exchanges. The times are in seconds from now.
    void Say(int32_t start, int32_t end, int32_t level = 0)
    {
        using namespace GameProto;
        auto now = uint64_t(TimerMgr::GetSeconds());
        Get_festival_open_data_response open;
        open.set_status(start > 0 ? LARGE_FESTIVAL_EVENT_STATUS_UNOPEND : LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
        open.mutable_data()->set_festival_type(FESTIVAL_EXCHANGE);
        open.mutable_data()->set_start_time(now + uint64_t(start));
        open.mutable_data()->set_status(start <= 0);
        open.mutable_data()->set_level(uint32_t(level));
        server.Reply(open);
        if (start > 0) return;
        Response_large_festival_event_data data;
        data.set_status(LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
        data.mutable_data()->mutable_open_data()->set_end_time(now + uint64_t(end));
        data.mutable_data()->mutable_open_data()->set_type(FESTIVAL_EXCHANGE);
        server.Reply(data);
    }
};

}  // namespace

TEST(Festivals, BeginAndEndOnTime)
{
    Calendar game;
    game.Say(100, 0);
    Model::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
    // The client waits a little longer than the server says, so that the festival has begun at the server by then.
    EXPECT_NEAR(Model::Find(Type::Exchange)->GetWaitRemainTime(), 169, 1);

    game.Say(-10, 300);
    game.driver->Step(175, 1);
    EXPECT_TRUE(Model::GetState(Type::Exchange));
    game.driver->Step(130, 1);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
    Type told{};
    Model::Event_ClickActivityOverButton().Add([&](Type type) { told = type; });
    game.Picture("MonthActivityOverUI");
    game.Tap("MonthActivityOverUI/closeButton");
    EXPECT_EQ(told, Type::Exchange);
}

TEST(Festivals, AreOverWhenTheServerStillOpensThemInTheirLastMoment)
{
    Calendar game;
    game.Say(-10, -1);
    Model::LoadGameDataFromServer();
    game.Step(2);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
}

TEST(Festivals, AreAnnouncedOnTheIslandOnly)
{
    for (bool isLineBroken : {false, true}) {
        Calendar game;
        game.Say(100, 0);
        Model::LoadGameDataFromServer();
        game.Step(1);
        game.Say(-10, 300);
        GlobalVariable::SetGameState(GameState::LevelModel);
        game.driver->Step(175, 1);
        EXPECT_TRUE(Model::GetState(Type::Exchange));
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
        if (isLineBroken) {  // the connection breaks on the way home
            game.Say(-10, 300);
            Model::LoadGameDataFromServer();
            game.Step(1);
        }
        GlobalVariable::SetGameState(GameState::MainSceneMode);
        Model::AnnounceWhatBegan();
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
    }
}

TEST(Festivals, AreAnnouncedOnlyOnceAWarIsOver)
{
    Calendar game;
    game.Show("MainUI");
    game.Say(-10, 300);
    WorldWarMgr::InitLeagueBoss();
    Model::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_TRUE(Model::GetState(Type::Exchange));
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
    WorldWarMgr::Recovery();
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));

    WorldWarMgr::InitLeagueBoss();  // the player had asked for the boss fight before the news appeared
    game.Tap("InGameMajorFestivalsAccouncementUI/exchangeConfirmButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueBossUI));
}

TEST(Festivals, AreNotOnAsLongAsTheyAreOnlyAnnounced)
{
    using namespace GameProto;
    Calendar game;
    game.Say(100, 0);
    Model::LoadGameDataFromServer();
    game.Step(1);
    Get_festival_open_data_response another;
    another.set_status(LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
    another.mutable_data()->set_festival_type(FESTIVAL_MERGE);
    another.mutable_data()->set_status(true);
    game.server.Reply(another);
    game.Say(-10, 300);
    Model::AgainRequestServerGameData();
    game.Step(1);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
}

TEST(Festivals, DoNotLookOpenWhileTheServerIsLate)
{
    Calendar game;
    game.Say(100, 0);
    Model::LoadGameDataFromServer();
    game.Step(1);
    game.Say(100, 0);
    game.driver->Step(175, 1);
    EXPECT_GT(Model::Find(Type::Exchange)->GetWaitRemainTime(), 0);
    EXPECT_FALSE(Model::Find(Type::Exchange)->requesting) << "the button looks as if the festival were on";
}

TEST(Festivals, AreAskedForAgainSoonWhenTheirStartIsUnknownOrOver)
{
    using namespace GameProto;
    for (bool isKnown : {false, true}) {
        Calendar game;
        Get_festival_open_data_response notYet;
        notYet.set_status(LARGE_FESTIVAL_EVENT_STATUS_UNOPEND);
        notYet.mutable_data()->set_festival_type(FESTIVAL_EXCHANGE);
        notYet.mutable_data()->set_start_time(isKnown ? uint64_t(TimerMgr::GetSeconds()) : 0);
        game.server.Reply(notYet);
        Model::LoadGameDataFromServer();
        game.Step(1);
        game.Say(-10, 300);
        game.driver->Step(75, 1);
        EXPECT_TRUE(Model::GetState(Type::Exchange)) << isKnown;
    }
}

TEST(Festivals, AreAnnouncedAtHomeAfterALoginInAChapter)
{
    Calendar game;
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.Say(-10, 300);
    Model::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    Model::AnnounceWhatBegan();
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
}

TEST(Festivals, OpenWhenThePlayerReachesTheirLevel)
{
    Calendar game;
    int32_t next = PlayerData::Level() + 1;
    game.Say(-10, 300, next);
    Model::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
    game.Say(-10, 300, next);
    PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    game.Step(1);
    EXPECT_TRUE(Model::GetState(Type::Exchange));
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI))
        << "the news opened at once, perhaps in the middle of a merge";
}

TEST(Festivals, AreAnnouncedOnceThoughTheGameIsLoadedAnewAfterABreak)
{
    Calendar game;
    for (bool isFirst : {true, false}) {
        game.Say(-10, 300);
        Model::LoadGameDataFromServer();
        game.Step(1);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI), isFirst);
        if (isFirst) game.Tap("InGameMajorFestivalsAccouncementUI/exchangeCloseButton");
    }
}

TEST(Festivals, EndAtHomeWithoutAWordDuringABreak)
{
    Calendar game;
    game.Show("MainUI");
    game.Say(-10, 300);
    Model::LoadGameDataFromServer();
    game.Step(1);
    game.Tap("InGameMajorFestivalsAccouncementUI/exchangeCloseButton");
    TimerMgr::Pause();
    game.server.SetClock(game.server.Now() + 8 * 3600 * 1000);
    NetAPI::RequestTimeStamp([] {});
    game.Step(1);

    GameProto::Get_festival_open_data_response none;
    none.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_UNOPEND);
    game.server.Reply(none);
    TimerMgr::Resume();
    Model::LoadGameDataFromServer();
    UIMgr::ShowUI(UIDef::MailUI);
    game.Step(1);
    EXPECT_FALSE(Model::GetState(Type::Exchange));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MailUI)) << "the end of the festival closed what the player was reading";
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MonthActivityOverUI));
}

TEST(Festivals, AreAnnouncedAboveTheReportAboutRaids)
{
    Calendar game;
    game.Show("MainUI");
    game.Say(-10, 300);
    Model::LoadGameDataFromServer();
    game.Step(1);
    GameProto::Plunder_data raids;
    raids.mutable_history_list()->add_history_info()->set_enemy_id(70001);
    PlunderInitialPromptUIModel::LoadDataFromServer(raids);
    PlunderInitialPromptUIModel::TellOfRaids();
    game.Step(1);
    game.Picture("festival_and_raids");
    game.Tap("InGameMajorFestivalsAccouncementUI/exchangeConfirmButton");
    game.Tap("ExchangeActivityRewardUI/closeButton");
    game.Step(0.5);
    game.Tap("PlunderInitialPromptUI/confirmButton");
    EXPECT_FALSE(PlunderInitialPromptUIModel::ShowPlunderInitialPromptUI());
}

TEST(Festivals, AreNotAnnouncedDuringTheFirstLesson)
{
    Calendar game;
    TutorialModel::InitTutorialData("");
    game.Say(-10, 300);
    Model::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InGameMajorFestivalsAccouncementUI));
}
