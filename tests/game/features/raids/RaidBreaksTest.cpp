#include <network.pb.h>

#include "engine/input/Input.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "server/Neighbours.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/ServerCopy.h"

using Model = PlunderInProgressModel;
using History = PlunderBattleCombatRecordModel;

namespace {

// A player in the whole program, with five dragons lined up for raids.
struct Raiders : testing::Test, Program {
    Raiders()
    {
        server.emplace(disk.Path("raids.db"), "Map_Nest@10");
        // Sets the server's clock to noon on the 29th of January. No festival is on from then to the end of the month.
        server->SetClock(1801224000000);
        UntilTheIslandStands();
        driver->Step(1);
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderBattleUI);
        PlunderUIModel::ShowMonsterTypeData(MonsterType::None);
        for (const LineUpDragon& dragon : std::vector(PlunderUIModel::Candidates().Shown())) {
            if (dragon) PlunderUIModel::Join(dragon);
        }
        PlunderUIModel::RefreshLineUpList();
        driver->Step(1);
    }
    void SetOut()
    {
        UIMgr::ShowUI(UIDef::PlunderUI);
        driver->Step(1);
        driver->Tap("PlunderUI/plunderButton");
        Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI) && !MapMgr::IsMapInitialzeLoading(); });
    }
    void Fight()
    {
        for (const LineUpDragon& dragon : Model::MonsterList()) Model::AddChoiceMonster(dragon);
        Model::DragEndPutDownMonster({});
        Model::EnterBattlePeriod();
        Until([] { return PlunderMgr::Fight().IsFighting(); });
    }
    void Win()
    {
        for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::EnemyCamp)) {
            if (member.fighter) member.fighter->body.DeductionHP(1 << 30);
        }
        Until([] { return Model::PlunderProgressState() == PlunderInProgressUIState::BattleOverPeriod; });
    }
    void Break()
    {
        listener->HangUp();
        driver->Step(6);
        ASSERT_EQ(NetMgr::GetClientState(), engine::SocketState::Connected);
    }
    void WaitAtTheServer(int64_t seconds) { server->SetClock(server->Now() + seconds * 1000); }
    GameProto::Essential_data AtTheServer() { return GameAtTheServer(*server).essential_data(); }
    int32_t TrophiesAtTheServer() { return int32_t(AtTheServer().trophy()); }
};

// A link from outside the game can open the raids' lobby before the island is loaded.
TEST_F(Raiders, KeepTheirLineUpThoughTheLobbyOpensBeforeTheIslandIsLoaded)
{
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::PlunderUI);
    driver->Step(1);
    EXPECT_EQ(CountOf(PlunderUIModel::BattleLineUpList()), squadSize);
}

TEST_F(Raiders, FindNoNewDragonInThePlaceOfOneThatIsGone)
{
    MapObject* newest = nullptr;
    for (const auto& [number, dragon] : MapMgr::AllBaseCampMonsterDic())
        if (!newest || number > newest->monsterOnlyId) newest = dragon;
    const int32_t kind = newest->Id();
    ObjectReport gone;
    gone.Remove(*newest);
    MapMgr::RemoveMapObjectEntity(*newest);
    gone.Send(GameProto::OBJECT_ACT_TYPE_MERGE);
    const int32_t left = CountOf(PlunderUIModel::BattleLineUpList());
    driver->Step(1);
    Kill();

    ObjectReport hatched;
    Deliver({kind}, TrophyBallMgr::ViewCenter(), hatched);
    hatched.Send(GameProto::OBJECT_ACT_TYPE_NIL);
    driver->Step(1);
    Kill();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(kind), 1);
    EXPECT_EQ(CountOf(PlunderUIModel::BattleLineUpList()), left);
}

TEST_F(Raiders, HaveTheirFirstRaidOnceThoughTheGameEndsWhileItsResultIsShown)
{
    TutorialModel::InitTutorialData(R"({"VERSION":"1","Save":21})");
    TutorialModel::SkipChooseTutorial(TutorialSection::DailyChest);
    SetOut();
    Model::EnterSafetyPeriod();
    Model::Retreat();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); });
    Kill();
    EXPECT_FALSE(PlunderUIModel::IsFirstRaid());
}

// Players who are in the middle of a fight when the connection breaks.
struct RaidBreaks : Raiders {
    RaidBreaks()
    {
        SetOut();
        Fight();
    }
};

TEST_F(RaidBreaks, TheFightGoesOnAndIsSettledOnce)
{
    Break();
    EXPECT_EQ(GlobalVariable::GameState(), GameState::PlunderMode);
    Win();
    losesAnswers = true;  // the server settles the raid, but its answer is lost
    Model::Retreat();
    driver->Step(0.5);
    int32_t won = TrophiesAtTheServer();
    EXPECT_GT(won, 0);
    losesAnswers = false;
    Break();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); });
    EXPECT_EQ(TrophiesAtTheServer(), won);
    EXPECT_EQ(PlayerData::TrophyCount(), won);
    EXPECT_EQ(Model::SelfTrophyMount(), won) << "the result lacks the trophies that came with the login";
    EXPECT_EQ(History::PlunderHistoryAttackList().size(), 1u);
}

TEST_F(RaidBreaks, ARaidThatWasCutOffIsGivenUpOnce)
{
    const int64_t fought = TimerMgr::GetSeconds();
    NetMgr::ReloadNow();  // so the next login loads the game anew, as after the device has slept
    Break();
    Until([] { return OnIsland() && !MapMgr::IsMapInitialzeLoading(); });
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderInProgressUI));
    EXPECT_TRUE(PlunderUIModel::HasUnsettledRaid());
    UIMgr::ShowUI(UIDef::PlunderUI);
    driver->Step(1);
    driver->Tap("PlunderUI/plunderButton");
    driver->Step(1);
    driver->Tap("TipInforUI/confirmButton");
    driver->Step(1);
    EXPECT_FALSE(PlunderUIModel::HasUnsettledRaid());
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
    ASSERT_EQ(History::PlunderHistoryAttackList().size(), 1u);
    EXPECT_LE(History::PlunderHistoryAttackList()[0].start_time, fought);
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

TEST_F(RaidBreaks, APlayerWhoGaveUpIsNotAskedAgainThoughTheAnswerWasLost)
{
    for (bool hasGivenUp : {false, true}) {
        WaitAtTheServer(60);  // the server's clock is real, so simulated steps hardly advance it
        losesAnswers = hasGivenUp;
        if (hasGivenUp) PlunderUIModel::CancelAbnormalRestore();
        driver->Step(0.5);
        if (hasGivenUp) EXPECT_FALSE(PlunderUIModel::CheckReady()) << "the late answer would end the next raid";
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::TipInforUI)) << "the raid that was given up can go on";
        losesAnswers = false;
        NetMgr::ReloadNow();
        Break();
        Until([] { return OnIsland() && !MapMgr::IsMapInitialzeLoading(); });
        driver->Step(1);
        EXPECT_EQ(PlunderUIModel::HasUnsettledRaid(), !hasGivenUp);
    }
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
    EXPECT_EQ(History::PlunderHistoryAttackList().size(), 1u);
}

TEST_F(RaidBreaks, ARaidThatWasCutOffGoesOnForFreeAgainstTheSameOpponent)
{
    int32_t enemy = Model::Enemy().id, gold = PlayerData::CurrentGold();
    Kill();
    ASSERT_TRUE(PlunderUIModel::HasUnsettledRaid());
    UIMgr::ShowUI(UIDef::PlunderUI);
    driver->Step(1);
    driver->Tap("PlunderUI/plunderButton");
    driver->Step(1);
    driver->Tap("TipInforUI/closeBtn");
    Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI) && !MapMgr::IsMapInitialzeLoading(); });
    EXPECT_EQ(Model::Enemy().id, enemy);
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    EXPECT_FALSE(PlunderUIModel::HasUnsettledRaid());
}

TEST_F(RaidBreaks, TheHaulComesHomeOnceHoweverTheGameEnds)
{
    constexpr size_t afloat = 3;
    for (size_t i = 0; i < afloat; i++) ComUtil::AddPlayerData({{10201, 1}}, {.tellsServer = true});
    Win();
    Until([] { return !Model::AllCollectData().Empty(); });
    Model::Retreat();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); });
    for (bool isWarned : {false, true}) {
        if (isWarned) loop->Handle({engine::InputEvent::Kind::Close});
        Start();
        UntilTheIslandStands();
        driver->Step(2);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), afloat + 1) << "the haul is missing, or came twice";
    }
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

TEST_F(RaidBreaks, AVictoryCountsHoweverTheGameEndsAfterIt)
{
    Win();
    Until([] { return !Model::AllCollectData().Empty(); });
    int32_t taken = Model::AllCollectData().begin()->first;
    size_t collected = 0;
    for (const auto& [id, count] : Model::AllCollectData()) collected += size_t(count);
    Kill();  // while the player still collects loot
    EXPECT_FALSE(PlunderUIModel::HasUnsettledRaid());
    EXPECT_GT(PlayerData::TrophyCount(), 0);
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
    ASSERT_EQ(History::PlunderHistoryAttackList().size(), 1u);
    EXPECT_TRUE(History::PlunderHistoryAttackList()[0].win_flag);
    ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList()[0].object_list[0].id, taken);
    EXPECT_GT(TrophyBallMgr::BaseCampTrophyBallList()[0].object_list.size(), collected)
        << "the prize for the victory is missing";
    EXPECT_EQ(DifferenceAtTheServer(*server), "");
}

TEST_F(RaidBreaks, AFightCountsAlsoWhenTheGameEndsAsTheLastDragonOfASideFalls)
{
    for (FightingCamp beaten : {FightingCamp::EnemyCamp, FightingCamp::PlayerCamp}) {
        if (!PlunderMgr::Fight().IsFighting()) {
            SetOut();
            Fight();
        }
        for (const auto& member : PlunderMgr::Fight().SquadOf(beaten)) {
            if (member.fighter) member.fighter->body.DeductionHP(1 << 30);
        }
        Kill();
        EXPECT_FALSE(PlunderUIModel::HasUnsettledRaid());
        ASSERT_FALSE(History::PlunderHistoryAttackList().empty());
        EXPECT_EQ(History::PlunderHistoryAttackList()[0].win_flag, beaten == FightingCamp::EnemyCamp);
    }
}

TEST_F(RaidBreaks, AVictoryCountsThoughTheServerIsAwayForLong)
{
    Win();
    listener.reset();
    isOffline = true;
    driver->Step(1);
    Model::Retreat();
    Until([] { return UIMgr::IsOpen(UIDef::ReConnectUI); });
    driver->Step(6);
    StartServer();
    driver->Tap("ReConnectUI/closeBtn");
    Until([] { return OnIsland() && !MapMgr::IsMapInitialzeLoading(); });
    driver->Step(5);
    EXPECT_GT(PlayerData::TrophyCount(), 0);
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
}

TEST_F(Raiders, WinTrophiesFromTheirOpponentThoughTheAnswerAboutAnotherWasLost)
{
    SetOut();
    int32_t enemy = Model::Enemy().id, gold = PlayerData::CurrentGold();
    losesAnswers = true;  // the server finds another opponent, but its answer is lost
    driver->Tap("PlunderInProgressUI/nextPlayerButton");
    driver->Step(0.5);
    losesAnswers = false;
    Break();
    driver->Step(4);
    ASSERT_EQ(Model::Enemy().id, enemy);
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    Fight();
    Win();
    Model::Retreat();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); });
    EXPECT_GT(PlayerData::TrophyCount(), 0);
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
}

TEST_F(Raiders, FindOnlyOneOtherOpponentHoweverOftenTheyTap)
{
    SetOut();
    distance = 4;  // seconds that each answer takes
    const engine::Vec2 next = driver->PlaceOf("PlunderInProgressUI/nextPlayerButton");
    for (int32_t enemy = Model::Enemy().id, more = 2; more > 0; more -= Model::Enemy().id != enemy) {
        driver->Tap(next);
        driver->Step(0.45);
    }
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI)) << "one tap too many began another search, which may cost gems";
}

TEST_F(Raiders, PayOnceThoughTheGameEndsWhileTheyLookAround)
{
    // Whether the server still waits for the price; a raid that was not paid must not be won.
    bool expectsPrice = false;
    server->Heard = [&](const MsgData& said) {
        if (said.cmd == NetAPIDef::eCTS_GAMESER_FREE_PLUNDER || said.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL)
            expectsPrice = false;
        if (said.cmd != NetAPIDef::eCTS_PLUNDER_EVENT) return;
        auto search = Codec::Parse<GameProto::Plunder_event>(said.data.value_or(""));
        if (search->operate() == GameProto::PLUNDER_OPERATE_MATCH) expectsPrice = true;
        if (search->operate() == GameProto::PLUNDER_OPERATE_CONTINUE) expectsPrice = !search->check_data().ai_flag();
    };
    int32_t gold = PlayerData::CurrentGold();
    SetOut();
    EXPECT_EQ(PlayerData::CurrentGold(), gold) << "the first raid cost gold";
    int32_t enemy = Model::Enemy().id;
    int32_t paid = RaidPrivileges::PlunderFreeTimes() * 1000 + PlayerData::CurrentGold();
    Kill();
    SetOut();
    EXPECT_EQ(Model::Enemy().id, enemy);
    EXPECT_EQ(RaidPrivileges::PlunderFreeTimes() * 1000 + PlayerData::CurrentGold(), paid);
    EXPECT_FALSE(expectsPrice);
    Kill();
    UIMgr::ShowUI(UIDef::PlunderUI);
    driver->Step(1);
    server->Reply(GameProto::Plunder_response());  // the opponent can no longer be raided
    driver->Tap("PlunderUI/plunderButton");
    driver->Step(4);
    driver->Tap("PlunderUI/plunderCancelButton");
    driver->Step(1);
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    EXPECT_TRUE(driver->Visible("PlunderUI/normol")) << "the next raid looks free";
    SetOut();
    EXPECT_NE(Model::Enemy().id, enemy);
    EXPECT_EQ(PlayerData::CurrentGold(), gold - PlunderUIModel::PlunderCost());
    driver->Tap("PlunderInProgressUI/returnButton");  // leaves after having seen the opponent's island
    Until([] { return UIMgr::IsOpen(UIDef::PlunderUI) && !MapMgr::IsMapInitialzeLoading(); });
    driver->Step(1);
    SetOut();
    EXPECT_EQ(PlayerData::CurrentGold(), gold - 2 * PlunderUIModel::PlunderCost());
    EXPECT_FALSE(expectsPrice);
}

TEST_F(Raiders, PayForARevengeAlsoAfterTheyOnlyLookedAtAnotherIsland)
{
    SetOut();  // with the free raid of the day
    const int32_t gold = PlayerData::CurrentGold();
    Kill();
    PlunderUIModel::TakeRevenge(int32_t(Neighbours::All().back().id));
    Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI); });
    EXPECT_EQ(PlayerData::CurrentGold(), gold - PlunderUIModel::PlunderCost());
}

TEST_F(Raiders, SeeTheirSearchForAMomentAndWaitNoLongerThanForItsAnswer)
{
    for (double seconds : {0.3, 1.3}) {
        UIMgr::ShowUI(UIDef::PlunderUI);
        driver->Step(1);
        isSlow = true;
        driver->Tap("PlunderUI/plunderButton");
        driver->Step(seconds);
        isSlow = false;
        listener->SendUnasked();
        driver->Step(0.2);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::PlunderInProgressUI), seconds > 1);
        driver->Step(2 - seconds);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::PlunderInProgressUI));
        Until([] { return !MapMgr::IsMapInitialzeLoading(); });
        driver->Tap("PlunderInProgressUI/returnButton");
        Until([] { return UIMgr::IsOpen(UIDef::PlunderUI) && !MapMgr::IsMapInitialzeLoading(); });
    }
}

TEST_F(Raiders, DoNotSetOutWithoutAConnection)
{
    UIMgr::ShowUI(UIDef::PlunderUI);
    driver->Step(1);
    driver->Tap("PlunderUI/plunderButton");
    driver->Step(0.5);  // the answer has arrived, but the search is shown for a moment longer
    isOffline = true;
    listener->HangUp();
    driver->Step(5);
    isOffline = false;
    driver->Step(5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::PlunderUI));
}

TEST_F(Raiders, HaveNoSecondFreeRaidWhenTheConnectionBreaksAsTheyUseTheFirst)
{
    ASSERT_EQ(RaidPrivileges::PlunderFreeTimes(), 1);
    RaidPrivileges::DelPlunderFreeTimes();
    Break();
    EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), 0);
}

TEST_F(Raiders, AreAskedAboutTheirShieldAlsoWhenTheIslandWasLoadedAnew)
{
    RaidPrivileges::SendToAddShieldTime(1);
    driver->Step(1);
    float left = RaidPrivileges::ShieldTimeLeft();
    ASSERT_GT(left, 600);
    NetMgr::ReloadNow();
    driver->Step(6);
    ASSERT_EQ(NetMgr::GetClientState(), engine::SocketState::Connected);
    EXPECT_NEAR(RaidPrivileges::ShieldTimeLeft(), left, 60);
}

TEST_F(Raiders, AreWarnedOnceBeforeTheyLoseTheirWinningStreak)
{
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_MONEY, 0, 3000);
    SetOut();
    Fight();
    Win();
    Model::Retreat();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); });
    driver->Step(6);
    driver->Tap("PlunderSettlementUI/returnPlunderButton");
    Until([] { return UIMgr::IsOpen(UIDef::PlunderUI) && !MapMgr::IsMapInitialzeLoading(); });
    driver->Step(1);
    SetOut();
    int32_t enemy = Model::Enemy().id;
    driver->Tap("PlunderInProgressUI/nextPlayerButton");
    driver->Step(1);
    driver->Tap("PlunderInProgressUI/streakWarning/oKButton");
    driver->Step(5);
    EXPECT_EQ(Model::Enemy().id, enemy);
    driver->Tap("PlunderInProgressUI/nextPlayerButton");
    driver->Step(5);
    EXPECT_NE(Model::Enemy().id, enemy);
}

TEST_F(Raiders, HearOfRaidsOnTheirIslandOnlyAtHome)
{
    GameProto::Plunder_data raids;
    raids.mutable_history_list()->add_history_info()->set_enemy_id(70001);
    PlunderInitialPromptUIModel::LoadDataFromServer(raids);
    SetOut();
    driver->Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderInitialPromptUI));
    driver->Tap("PlunderInProgressUI/returnButton");
    Until([] { return UIMgr::IsOpen(UIDef::PlunderInitialPromptUI); });
    driver->Step(1);
    driver->Tap(engine::Vec2(5, 5));  // beside the report
    driver->Step(0.5);

    raids.mutable_history_list()->add_history_info()->set_enemy_id(70002);
    PlunderInitialPromptUIModel::LoadDataFromServer(raids);
    for (int time = 0; time < 2; time++) PlunderInitialPromptUIModel::TellOfRaids();
    Until([] { return UIMgr::IsOpen(UIDef::PlunderInitialPromptUI); });
    driver->Step(1);
    driver->Tap("PlunderInitialPromptUI/confirmButton");
    driver->Step(0.5);
    driver->Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderInitialPromptUI)) << "the panel opened twice";
}

TEST_F(Raiders, AskLessAndLessOftenForAResultThatCannotBeRead)
{
    int32_t questions = 0, unanswered = 0;
    server->Heard = [&](const MsgData& said) {
        if (said.cmd != NetAPIDef::eCTS_PLUNDER_EVENT) return;
        questions++;
        unanswered = said.flow;
    };
    forges = [&](std::string answer) {
        const int32_t question = std::exchange(unanswered, 0);
        return question ? conversations::Frame({NetAPIDef::eSTC_PLUNDER_EVENT, question, {}}) : answer;
    };
    RaidVerdict::Ask({.entry = {.enemy_id = int32_t(Neighbours::All().front().id)}, .stars = 3, .isDuel = true});
    driver->Step(10);
    EXPECT_NEAR(questions, 4, 1);
    forges = {};
    bool isAnswered = false;
    RaidVerdict::Event_PlunderResult().Add([&](const EndedFight&) { isAnswered = true; });
    Until([&] { return isAnswered; });
}

struct DuelBreaks : Raiders {
    void Begin()
    {
        PlunderArenaUIModel::PlunderBattleStart(int32_t(Neighbours::All().front().id));
        Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; });
    }
    // The player wins the duel. The server settles it, but its answer is lost.
    void WinUnheard()
    {
        driver->Step(3);
        for (const auto& member : LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp)) {
            member.fighter->body.DeductionHP(1 << 30);
        }
        WaitAtTheServer(60);  // the server's clock is real, so simulated steps hardly advance it
        losesAnswers = true;
        Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Null; });
        driver->Step(0.5);
    }
};

TEST_F(DuelBreaks, ADuelThatIsOverCountsOnce)
{
    Begin();
    WinUnheard();
    int32_t won = TrophiesAtTheServer();
    EXPECT_GT(won, 0);
    for (int time = 0; time < 2; time++) {
        Kill();
        EXPECT_EQ(PlayerData::TrophyCount(), won);
        EXPECT_EQ(TrophiesAtTheServer(), won);
        EXPECT_EQ(History::PlunderHistoryAttackList().size(), 1u);
    }
}

TEST_F(DuelBreaks, TrophiesAreRightWhenTheIslandWasRaidedBeforeTheDuelsResultArrived)
{
    Begin();
    WinUnheard();
    int32_t won = TrophiesAtTheServer();
    WaitAtTheServer(2 * 24 * 3600);
    Kill();
    ASSERT_EQ(History::PlunderHistoryDefenceList().size(), 1u);
    EXPECT_NE(TrophiesAtTheServer(), won);
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
    EXPECT_EQ(History::PlunderHistoryAttackList().size(), 1u);
}

TEST_F(DuelBreaks, ADuelCountsThoughARaidIsGivenUpBeforeItsResultArrives)
{
    SetOut();
    Model::EnterSafetyPeriod();
    Kill();
    const auto enemy = int32_t(Neighbours::All().front().id);
    RaidVerdict::Ask({.entry = {.enemy_id = enemy}, .stars = 3, .isDuel = true, .isCutOff = true});
    PlunderUIModel::CancelAbnormalRestore();
    driver->Step(1);
    EXPECT_EQ(History::PlunderHistoryAttackList().size(), 2u);
    EXPECT_EQ(PlayerData::TrophyCount(), TrophiesAtTheServer());
}

}  // namespace
