#include <network.pb.h>

#include <set>

#include "engine/core/Random.h"
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Scene.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderDailyRewardModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/features/squads/RaidRules.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/input/SceneObjectGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "game/proto/Codec.h"
#include "game/purse/ComUtil.h"
#include "game/storage/LocalCache.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Neighbours.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

using Model = PlunderInProgressModel;
using enum PlunderInProgressUIState;

namespace {

// A new player on his island, with five dragons lined up for attacks.
struct Raid : TestGame {
    Raid()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        UIMgr::ShowUI(UIDef::MainUI);
        Until([] { return !MapMgr::IsMapInitialzeLoading(); });
        for (int32_t i = 0; i < 5; i++) MapMgr::AddMapObjectOnPosition(Point{10, 3 + i}, 50103 + i % 2);
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderBattleUI);
        PlunderUIModel::ShowMonsterTypeData(MonsterType::None);
        for (const LineUpDragon& dragon : std::vector(PlunderUIModel::Candidates().Shown())) {
            if (dragon) PlunderUIModel::Join(dragon);
        }
        PlunderUIModel::RefreshLineUpList();
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
    }
    void Start()
    {
        Show("PlunderUI");
        Tap("PlunderUI/plunderButton");
        ASSERT_TRUE(
            Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI) && !MapMgr::IsMapInitialzeLoading(); }));
    }
    void EnterArena()
    {
        PlayerData::SetVipScore(100'000);  // the arena is open to VIPs only
        Step(0.5);
        UIMgr::HideUI(UIDef::VIPLevelUpUI);
        Show("PlunderUI");
        Tap("PlunderUI/arenaUIButton");
        Tap("PlunderUI/enterContestButton");
    }
    void SendAll()
    {
        for (const LineUpDragon& dragon : Model::MonsterList()) {
            if (dragon) Model::AddChoiceMonster(dragon);
        }
        Model::DragEndPutDownMonster(MapMgr::MonsterHaverstList().front()->node->WorldPosition().XY());
    }
    MapObject* FirstHarvester()  // waits until one of the player's dragons harvests
    {
        MapObject* first = nullptr;
        Until([&] {
            for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp)) {
                if (member.fighter->CurrentStatus() == StatusName::Collecting) first = member.fighter.Get();
            }
            return first;
        });
        return first;
    }
};

Vec2 PlaceOf(const MapObject& dragon)  // on the screen
{
    Vec3 body = dragon.node->GetWithin<engine::HitBox>()->node->WorldPosition();
    return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(body);
}

// A player who raids by sending messages to the server, without a client.
struct Raider {
    GameServer& server;
    GameServer::Session session;

    template <class Reply>
    Reply Ask(int32_t cmd, const google::protobuf::Message& request = GameProto::Login_event())
    {
        return Codec::Parse<Reply>(*server.Answer(session, {cmd, 1, Codec::Encode(request)})->data).value();
    }
    GameProto::Plunder_response Ask(GameProto::Plunder_operate operate, uint32_t enemy = 0, uint32_t stars = 0)
    {
        GameProto::Plunder_event event;
        event.set_operate(operate);
        event.set_enemy_id(enemy);
        event.mutable_check_data()->set_star_level(stars);
        return Ask<GameProto::Plunder_response>(NetAPIDef::eCTS_PLUNDER_EVENT, event);
    }
    void WinTrophies(int32_t count)
    {
        GameProto::Update_material_event gift;
        gift.add_list()->set_data_type(GameProto::MATERIAL_TROPHY);
        gift.mutable_list(0)->set_count(count);
        Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, gift);
    }
    void Join(uint32_t alliance)
    {
        GameProto::Join_alliance_event join;
        join.set_alliance_id(alliance);
        Ask<GameProto::Join_alliance_response>(NetAPIDef::eCTS_ALLIANCE_JOIN, join);
    }
    GameProto::Login_data LogIn()
    {
        if (!session.user) Ask<GameProto::Login_response>(NetAPIDef::eCTS_LOGIN_GUEST_REGISTER);
        return Ask<GameProto::Login_data>(NetAPIDef::eCTS_GAMESER_GET_GAME_INFO);
    }
};

}  // namespace

TEST(Raid, IsWorthMoreTheMoreDragonsComeBack)
{
    for (auto [living, stars] : {std::pair(5, 3), {4, 2}, {3, 2}, {2, 1}, {1, 1}, {0, 0}}) {
        EXPECT_EQ(RaidRules::GetStar(RaidRules::ScoreOfLiving(living)), stars) << living;
    }
    RaidRules::Side won{.trophies = 500, .others = 500, .hasWon = true, .stars = 1};
    RaidRules::Side wellWon = won, wonAgainstStronger = won, lost{.trophies = 500, .others = 500};
    wellWon.stars = 3;
    wonAgainstStronger.others = 900;
    EXPECT_GT(RaidRules::GetCupNumber(won), 0);
    EXPECT_GT(RaidRules::GetCupNumber(wellWon), RaidRules::GetCupNumber(won));
    EXPECT_GT(RaidRules::GetCupNumber(wonAgainstStronger), RaidRules::GetCupNumber(won));
    EXPECT_LT(RaidRules::GetCupNumber(lost), 0);
}

TEST(Raid, IsSettledOnceHoweverOftenTheServerIsAsked)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    ASSERT_EQ(found.state(), GameProto::PLUNDER_WAR_STATE_SUCCESS);
    EXPECT_GT(found.grid_size(), 0);
    EXPECT_GT(found.defense_army_size(), 0);
    auto settle = [&](uint32_t stars) {
        auto verdict = raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, found.dest_user_id(), stars);
        return verdict.result_data().my_rank().trophy();
    };
    auto trophies = settle(3);
    EXPECT_GT(trophies, 0u);
    EXPECT_EQ(settle(3), trophies);
    EXPECT_EQ(settle(0), trophies);
    EXPECT_EQ(raider.LogIn().essential_data().trophy(), trophies);
    EXPECT_EQ(raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, 1, 3).state(), GameProto::PLUNDER_WAR_STATE_FAILED);
}

TEST(Raid, FindsWeakOpponentsForANewcomerInAnAlliance)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.Join(901);
    for (int visit = 0; visit < 10; visit++) {  // each search leaves out opponents who were met lately
        EXPECT_LT(raider.Ask(GameProto::PLUNDER_OPERATE_MATCH).rank_data().trophy(), 200u);
    }
}

TEST(Raid, FindsTenOpponentsInTurnForAPlayerWithManyTrophies)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(2400);
    std::set<uint32_t> met;
    for (int i = 0; i < 10; i++) met.insert(raider.Ask(GameProto::PLUNDER_OPERATE_MATCH).dest_user_id());
    EXPECT_EQ(met.size(), 10u);
}

TEST(Raid, NeverGoesToAFriendOfTheSameAlliance)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(1000);  // with so many trophies, most opponents are members of alliance 903
    raider.Join(903);
    ASSERT_EQ(raider.LogIn().player_data().alliance_id(), 903u);
    for (int i = 0; i < 10; i++) {
        auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
        ASSERT_EQ(found.state(), GameProto::PLUNDER_WAR_STATE_SUCCESS);
        EXPECT_NE(found.player_data().alliance_id(), 903u) << found.player_data().name();
    }
}

TEST(Raid, ShowsLastWeeksBestByNamesThatThePlayerCanRead)
{
    TestGame game;
    game.language = "English";
    game.Restart();
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.5);
    ASSERT_FALSE(PlunderArenaUIModel::LastLeaders().empty());
    const std::string& best = PlunderArenaUIModel::LastLeaders()[0].name;
    EXPECT_TRUE(std::ranges::all_of(best, [](char letter) { return letter > 0; })) << best;
}

TEST(Raid, HappensToPlayersWhoAreAway)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000, hours = 3600'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    auto visitors = [&] { return owner.LogIn().plunder_data().history_list().history_info_size(); };
    EXPECT_EQ(visitors(), 0);
    now += 7 * hours;
    EXPECT_EQ(visitors(), 0) << "a player without trophies was raided";
    uint32_t beaten = owner.Ask(GameProto::PLUNDER_OPERATE_MATCH).dest_user_id();
    owner.Ask(GameProto::PLUNDER_OPERATE_VERIFY, beaten, 3);
    now += 7 * hours;
    EXPECT_EQ(visitors(), 1);
    EXPECT_EQ(visitors(), 1);
}

TEST(Raid, DoesNotHappenWhileTheShieldHolds)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000, hours = 3600'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    owner.WinTrophies(600);
    GameProto::Buy_plunder_time shield;
    shield.set_id(1);
    owner.Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_BUY_PROTECT_TIME, shield);  // for eight hours
    now += 24 * hours;
    engine::Random::Shared().Queue({20 * 3600});  // the raid's time, in seconds before the login
    EXPECT_EQ(owner.LogIn().plunder_data().history_list().history_info_size(), 0);
    now += 24 * hours;
    engine::Random::Shared().Queue({10 * 3600});
    const GameProto::Login_data raided = owner.LogIn();
    ASSERT_EQ(raided.plunder_data().history_list().history_info_size(), 1);
    EXPECT_EQ(int64_t(raided.plunder_data().history_list().history_info(0).start_time()), (now - 10 * hours) / 1000);
}

TEST(Raid, LetsLandDieInAllPartsOfTheIsland)
{
    GameServer server(":memory:", {"Map_Raid_10@20"});
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    for (int day = 0; day < 30; day++) {
        owner.WinTrophies(50);
        now += 24 * 3600'000;
        owner.LogIn();
    }
    const GameProto::Login_data raided = owner.LogIn();
    const auto& dead = raided.plunder_data().coord_list();
    std::set<std::pair<uint32_t, uint32_t>> places;
    for (const GameProto::Coord& cell : dead) places.emplace(cell.x(), cell.y());
    EXPECT_GT(places.size(), size_t(dead.size()) / 2) << "the same cells die again and again";
}

TEST(Raid, ComesFromAnotherNeighbourEachTimeWhoCanBePaidBack)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    owner.WinTrophies(600);
    GameProto::Plunder_army_data army;
    for (int i = 0; i < 5; i++) army.add_defense_army()->mutable_identity()->set_monster_id(50110);
    owner.Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_UPDATE_ARMY_INFO, army);
    for (int day = 0; day < 4; day++) {
        now += 24 * 3600'000;
        owner.LogIn();
    }
    std::set<uint32_t> raiders;
    const GameProto::Login_data game = owner.LogIn();
    for (const auto& raid : game.plunder_data().history_list().history_info()) {
        raiders.insert(raid.enemy_id());
        EXPECT_TRUE(raid.win_flag()) << "the greatest dragons were beaten";
        EXPECT_EQ(owner.Ask(GameProto::PLUNDER_OPERATE_REVENGE, raid.enemy_id()).state(),
                  GameProto::PLUNDER_WAR_STATE_SUCCESS);
    }
    EXPECT_EQ(raiders.size(), 4u);
}

TEST(Raid, OnThePlayersIslandIsReportedOnce)
{
    TestGame game;
    GameProto::Plunder_data raids;
    int32_t changes[] = {-18, 9};
    for (uint32_t i = 0; i < 2; i++) {
        GameProto::Plunder_history& raid = *raids.mutable_history_list()->mutable_history_info()->Add();
        raid.set_enemy_id(70001 + i);
        raid.mutable_player_data()->set_name(i == 0 ? "赖床的小麦" : "半颗纽扣");
        raid.mutable_player_data()->set_icon((1 + i) << 16 | 100);
        raid.set_level(10 + i);
        raid.set_trophy_change(changes[i]);
        raid.set_win_flag(i == 1);
        raid.set_start_time(uint64_t(TimerMgr::GetSeconds() - 3600));
    }
    PlunderInitialPromptUIModel::LoadDataFromServer(raids);
    game.Show("PlunderInitialPromptUI");
    game.Picture("PlunderInitialPromptUI");
    EXPECT_EQ(game.Text("PlunderInitialPromptUI/trophySumText"), "-9");
    game.driver->Press(engine::Key::Escape);  // closes the report, and does not ask whether to quit
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
    EXPECT_FALSE(PlunderInitialPromptUIModel::ShowPlunderInitialPromptUI());
    game.Show("PlunderUI");
    game.Tap("PlunderUI/battlePlaybackUIButton");
    game.Tap("PlunderUI/defenceRecordButton");
    game.Picture("PlunderUI_defences");
    EXPECT_EQ(game.Text("PlunderUI/platerNameText"), "半颗纽扣") << "the latest raid is not the first in the list";

    GameProto::Login_data later;  // after a break in the connection
    later.mutable_essential_data()->set_trophy(77);
    LoadGameDataMgr::LoadServerEveryUpdateGameData(later);
    EXPECT_FALSE(game.Visible("PlunderUI/platerNameText"));
    EXPECT_EQ(game.Text("PlunderUI/trophyNumberText"), "77");
}

TEST(Raid, IsALessonTheFirstTimeAndCostsNothing)
{
    Raid game;
    TutorialModel::InitTutorialData(R"({"VERSION":"1","Save":21})");
    TutorialModel::SkipChooseTutorial(TutorialSection::DailyChest);
    PlayerData::SetCurrentGold(0);
    int32_t free = RaidPrivileges::PlunderFreeTimes();
    game.Start();
    EXPECT_EQ(Model::Enemy().id, PlunderUIModel::TUTORIAL_ID);
    EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), free);
}

TEST(Raid, SendsADragonToWhatIsTappedTwice)
{
    Raid game;
    game.Start();
    game.SendAll();
    game.Step(1);
    const auto& sources = MapMgr::MonsterHaverstList();
    auto isFree = [](const MapObject* one) {
        return one->harvest.CanCollected() == CanNoBeCollectedReasonEnum::Normal;
    };
    MapObject* source = *std::find_if(sources.rbegin(), sources.rend(), isFree);
    source->harvest.FindOneMonsterCollect();
    auto isSent = [source](const auto& member) {
        return member.fighter->isPlayerOperate && member.fighter->walk.targetObject.Get() == source;
    };
    EXPECT_EQ(std::ranges::count_if(PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp), isSent), 1);
}

TEST(Raid, ShowsTheScoreOfHarvestedOrbsThoughTheyAreNotTakenHome)
{
    Raid game;
    game.Start();
    constexpr int32_t orb = 70103;
    Model::CollectedAnItem(*TableDataMgr::GetSingleMapObjectData(orb), 1, *MapMgr::MonsterHaverstList().front());
    game.Step(0.2);
    EXPECT_TRUE(game.Visible("FirstLevelTip"));
    EXPECT_TRUE(Model::AllCollectData().Empty());
}

TEST(Raid, ATapOnTheirPicturesTakesDragonsOutOfTheLineUp)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/battleUIButton");
    game.Step(0.5);
    game.driver->Tap(game.driver->PlaceOf("PlunderUI/fiveLineUpButton_0/gradeImage"));
    EXPECT_FALSE(PlunderUIModel::GetCurrentLineupData()[0]);
    EXPECT_TRUE(PlunderUIModel::GetCurrentLineupData()[1]);
}

TEST(Raid, TheScreenStaysDarkWhenTheLineUpReplacesTheLobby)
{
    Raid game;
    game.Show("PlunderUI");
    game.driver->Tap("PlunderUI/battleUIButton");
    engine::Node* page = game.driver->Find("PlunderUI/plunderlineUpUI");
    const engine::Node* mask = page->Parent()->Children()[size_t(page->SiblingIndex() - 1)];
    EXPECT_TRUE(mask->IsActiveInTree());
    EXPECT_GT(mask->Get<engine::Image>()->GetColor().a, 0.8f);
}

TEST(Raid, BeginsWithoutWindowsThatHaveOpenedDuringTheSearch)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/plunderButton");
    game.Show("MailUI");
    ASSERT_TRUE(game.Until([] { return InRaid() && !MapMgr::IsMapInitialzeLoading(); }));
    game.Step(1);
    EXPECT_EQ(UIMgr::CurrentUI()->Name(), UIDef::PlunderInProgressUI);
}

TEST(Raid, StandsStillWhileThePlayerIsAway)
{
    auto panel = [](std::string_view name) {
        return [name](bool isAway) { isAway ? (void)UIMgr::ShowUI(name) : UIMgr::HideUI(name); };
    };
    const struct {
        const char* name;
        std::function<void(bool isAway)> leave;
        bool stopsDragons;  // otherwise only the time for looking around stands still
    } ways[] = {{"minimised", engine::Scene::Pause, true},
                {"asked whether to quit", panel(UIDef::QuitGameUI), true},
                {"in another window", [](bool isAway) { engine::Scene::Focus(!isAway); }, false},
                {"in the shop", panel(UIDef::ShopUI), false}};
    Raid game;
    game.Start();
    game.Step(1);
    for (const char* clock : {"PlunderInProgressUI/oTimePeriodText", "PlunderInProgressUI/otherTimePeriodText"}) {
        const bool looksAround = Model::PlunderProgressState() == ObservationPeriod;
        for (const auto& way : ways) {
            SCOPED_TRACE(way.name);
            auto secondsLeft = [&] { return std::stoi(game.Text(clock)); };
            const int time = secondsLeft();
            const float score = Model::ScoreFormula();
            const bool standsStill = looksAround || way.stopsDragons;
            way.leave(true);
            game.Step(standsStill ? 200 : 2);
            EXPECT_EQ(secondsLeft() >= time - 1, standsStill);
            if (standsStill) EXPECT_EQ(Model::ScoreFormula(), score);
            way.leave(false);
            game.Step(2);
            EXPECT_LT(secondsLeft(), time - 1) << "time does not go on";
            EXPECT_EQ(engine::TimeScale::Now(), 1);
        }
        if (!looksAround) continue;
        game.SendAll();
        game.Step(1);
    }
    EXPECT_GT(Model::ScoreFormula(), 0);
}

TEST(Raid, SendsNoDragonsWhileTheGuardsWakeUp)
{
    Raid game;
    game.Start();
    game.driver->Tap("PlunderInProgressUI/startPlunderButton");
    game.Step(0.1);
    EXPECT_TRUE(CommonObjectMgr::ThirdLevelTip()->node->IsActive()) << "nobody calls for dragons";
    game.driver->Tap(game.driver->PlaceOf("PlunderInProgressUI/allPlunderList_0/choiceButton"));
    game.Step(0.1);
    game.driver->Tap(Vec2{700, 400});
    ASSERT_TRUE(PlunderMgr::TimingPause());
    EXPECT_EQ(game.Text("PlunderInProgressUI/otherTimePeriodText"), "120");
    game.Step(4);
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    game.driver->Tap(Vec2{700, 400});
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle()) << "the dragon is no longer selected";
}

TEST(Raid, KeepsACardChosenThatIsDroppedWhileTheGuardsWakeUp)
{
    Raid game;
    game.Start();
    game.driver->Hold(game.driver->PlaceOf("allPlunderList_0/choiceButton"), {700, 400});
    Model::EnterBattlePeriod();
    game.Step(0.1);
    ASSERT_TRUE(PlunderMgr::TimingPause());
    game.driver->Release();
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    game.Step(4);
    game.driver->Tap(Vec2{700, 400});
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle());
}

TEST(Raid, ATouchOnADragonDoesNotStopItsWork)
{
    Raid game;
    game.Start();
    game.SendAll();
    MapObject* dragon = game.FirstHarvester();
    ASSERT_TRUE(dragon);
    game.driver->Tap(PlaceOf(*dragon));
    EXPECT_EQ(SceneObjectGestureMgr::SelectMapObject(), dragon);
    EXPECT_EQ(dragon->CurrentStatus(), StatusName::Collecting);
}

TEST(Raid, AFingerThatRestsOnADragonWhenTheGuardsWakeUpCannotDragIt)
{
    Raid game;
    game.Start();
    game.SendAll();
    MapObject* dragon = game.FirstHarvester();
    ASSERT_TRUE(dragon);
    const Vec2 place = PlaceOf(*dragon);
    game.driver->Hold(place, place);
    ASSERT_EQ(DragObjectMgr::DragObject(), dragon);
    Model::EnterBattlePeriod();
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = place + Vec2(80, 40)});
    EXPECT_FALSE(dragon->IsDraged());
}

TEST(Raid, IsNotGivenUpByATapMeantForTheFreeWayHome)
{
    Raid game;
    game.Start();
    const Vec2 home = game.driver->PlaceOf("PlunderInProgressUI/returnButton");
    Model::EnterSafetyPeriod();
    game.driver->Tap(home);
    game.Step(1.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderSettlementUI));
    game.driver->Tap(home);
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
}

TEST(Raid, SendsNoDragonsWhileASecondFingerSelectsMore)
{
    using Kind = engine::InputEvent::Kind;
    Raid game;
    game.Start();
    engine::Input::Handle({.kind = Kind::PointerDown, .finger = 1, .place = {700, 400}});
    for (const char* card : {"allPlunderList_0/choiceButton", "allPlunderList_1/choiceButton"}) {
        const Vec2 place = game.driver->PlaceOf(card);
        for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) {
            engine::Input::Handle({.kind = kind, .finger = 2, .place = place});
        }
        game.Step(0.5);
    }
    EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
    engine::Input::Handle({.kind = Kind::PointerDown, .finger = 2, .place = {600, 400}});
    for (size_t i : {0, 1}) EXPECT_TRUE(Model::MonsterList()[i]->GoToBattle());
}

TEST(Raid, LetsASecondFingerTouchNoCardWhileOneIsDragged)
{
    using Kind = engine::InputEvent::Kind;
    Raid game;
    game.Start();
    const Vec2 land{700, 400}, card = game.driver->PlaceOf("allPlunderList_0/choiceButton"),
                               other = game.driver->PlaceOf("allPlunderList_1/choiceButton");
    auto touch = [](int finger, Kind kind, Vec2 place) {
        engine::Input::Handle({.kind = kind, .finger = finger, .place = place});
    };
    auto drag = [&](int finger, Vec2 from) {
        touch(finger, Kind::PointerDown, from);
        for (Vec2 place : {land + Vec2(0, 50), land}) touch(finger, Kind::PointerMove, place);
    };
    drag(1, card);
    drag(2, other);
    touch(2, Kind::PointerUp, land);
    EXPECT_FALSE(Model::MonsterList()[1]->GoToBattle());
    for (Kind kind : {Kind::PointerDown, Kind::PointerUp}) touch(2, kind, other);
    EXPECT_FALSE(game.Visible("allPlunderList_1/choiceImage"));
    touch(1, Kind::PointerUp, land);
    EXPECT_TRUE(Model::MonsterList()[0]->GoToBattle());
    drag(2, other);
    touch(2, Kind::PointerUp, land);
    EXPECT_TRUE(Model::MonsterList()[1]->GoToBattle()) << "the card stays locked";
}

TEST(Raid, SendsNoDragonWhoseCardThePlayerHoldsWhenHeIsCalledAway)
{
    Raid game;
    game.Start();
    auto loseFocus = [] {  // as GameLoop does
        engine::Scene::Focus(false);
        engine::Input::Handle({.kind = engine::InputEvent::Kind::FocusLost});
    };
    auto pressRightButton = [] {
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerDown, .button = 2, .place = {700, 400}});
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerUp, .button = 2, .place = {700, 400}});
    };
    const std::function<void()> calls[] = {loseFocus, [&] { game.driver->Press(engine::Key::Escape); },
                                           pressRightButton};
    const Vec2 card = game.driver->PlaceOf("allPlunderList_0/iconImage");
    for (const auto& call : calls) {
        SCOPED_TRACE(&call - calls);
        game.driver->Hold(card, {700, 400});
        call();
        game.Step(0.1);
        engine::Input::Handle({.kind = engine::InputEvent::Kind::PointerMove, .place = {700, 410}});
        EXPECT_EQ(game.driver->PlaceOf("allPlunderList_0/iconImage"), card);
        game.driver->Release();
        EXPECT_FALSE(Model::MonsterList()[0]->GoToBattle());
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
        engine::Scene::Focus(true);
    }
}

TEST(Raid, IsWonAlsoWhenThePlayerRetreatsWhileTheLastDefenderFalls)
{
    Raid game;
    game.Start();
    game.SendAll();
    Model::EnterBattlePeriod();
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::EnemyCamp))
        member.fighter->body.DeductionHP(1 << 30);
    ASSERT_TRUE(game.Until([] { return engine::TimeScale::Now() < 1; }));
    game.Tap("PlunderInProgressUI/retreatButton");
    EXPECT_EQ(Model::StarMount(), 3);
    EXPECT_EQ(engine::TimeScale::Now(), 1) << "the slow motion of the last death goes on";
}

TEST(Raid, LetsThePlayerUseNothingOnTheMapUntilTheBattleIsOver)
{
    Raid game;
    game.Start();
    game.SendAll();
    auto canUse = [](const MapObject* thing) { return FingerMgr::JugeObjectStateInGrid(*thing); };
    EXPECT_TRUE(canUse(MapMgr::MonsterHaverstList().front()));
    Model::EnterBattlePeriod();
    EXPECT_FALSE(canUse(MapMgr::MonsterHaverstList().front()));
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    game.Tap("PlunderInProgressUI/retreatButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    game.Step(6);
    game.driver->Press(engine::Key::Escape);
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI); }));
    EXPECT_TRUE(canUse(MapMgr::GetAllMonster().front())) << "after a defeat the player's own island stays locked";
}

TEST(Raid, ShowsTheDeathOfASidesLastDragonFromCloseByAndSlowly)
{
    for (FightingCamp camp : {FightingCamp::PlayerCamp, FightingCamp::EnemyCamp}) {
        Raid game;
        game.Start();
        game.SendAll();
        Model::EnterBattlePeriod();
        ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
        game.Step(0.5);
        const float size = CameraGestureMgr::Instance()->OrthographicSize();
        MapObject* last = nullptr;
        for (const auto& member : PlunderMgr::Fight().SquadOf(camp)) {
            last = member.fighter.Get();
            last->body.DeductionHP(1 << 30);
        }
        game.Step(0.2);
        EXPECT_EQ(engine::TimeScale::Now(), 1) << "the camera moves slowly";
        game.Step(0.6);
        game.Picture(camp == FightingCamp::PlayerCamp ? "RaidLastDragon" : "RaidLastDefender");
        EXPECT_LT(engine::TimeScale::Now(), 1);
        EXPECT_LT(CameraGestureMgr::Instance()->OrthographicSize(), size - 1);
        EXPECT_EQ(last->CurrentStatus(), StatusName::DeadAnimationStatus) << "it died before the player could see it";
        ASSERT_TRUE(game.Until([] { return !PlunderMgr::Fight().IsFighting(); }));
        game.Step(0.2);
        EXPECT_EQ(engine::TimeScale::Now(), 1);
        EXPECT_NEAR(CameraGestureMgr::Instance()->OrthographicSize(), size, 0.01f);
    }
}

TEST(Raid, BringsLettersWithTheArenasRewardAndWhatWasLeftOfTheDays)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, found.dest_user_id(), 3);
    constexpr uint64_t arena = 28400111, day = 28400113;
    auto rewards = [&](uint64_t title) {
        raider.LogIn();
        int count = 0;
        auto mail = raider.Ask<GameProto::Get_mail_list_response>(NetAPIDef::eCTS_MESSAGE_GET_MAIL_LIST);
        for (const auto& letter : mail.list().list()) {
            count += letter.title_id() == title && letter.reward_list_size() == 3;
        }
        return count;
    };
    for (uint64_t title : {arena, day}) EXPECT_EQ(rewards(title), 0);
    now += week;
    for (uint64_t title : {arena, day, arena, day}) EXPECT_EQ(rewards(title), 1);
}

TEST(Raid, OpponentsHaveTheTrophiesOfTheRankingWhichChangeEachWeek)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    auto ranked = [&](uint32_t user) {
        GameProto::Rank_event event;
        event.set_type(GameProto::RANK_TYPE_PLUNDER);
        auto ranking = raider.Ask<GameProto::Rank_response>(NetAPIDef::eCTS_RANK_REQUEST_RANK_EVENT, event);
        return std::ranges::find(ranking.data().info(), user, &GameProto::Rank_info::user_id)->score();
    };
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    GameProto::Get_more_info_event event;
    event.set_dst_user_id(found.dest_user_id());
    auto card = raider.Ask<GameProto::Get_more_info_response>(NetAPIDef::eCTS_FRIEND_GET_USER_MORE_INFO, event);
    EXPECT_EQ(found.rank_data().trophy(), ranked(found.dest_user_id()));
    EXPECT_EQ(card.essential().trophy(), ranked(found.dest_user_id()));
    now += week;
    EXPECT_NE(found.rank_data().trophy(), ranked(found.dest_user_id()));
}

TEST(Raid, NamesThePlayerAmongLastWeeksBest)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(9000);
    auto best = [&] {
        auto arena = raider.Ask<GameProto::Plunder_rank_response>(NetAPIDef::eCTS_PLUNDER_RANK_EVENT);
        return arena.week().info_list(0).score();
    };
    EXPECT_NE(best(), 9000u) << "the player was not here last week";
    now += week;
    EXPECT_EQ(best(), 9000u);
    raider.LogIn();  // now he loses some of them
    EXPECT_EQ(best(), 9000u);
}

TEST(Raid, GoesFromTheLobbyToTheHaulOnTheOwnIsland)
{
    Raid game;
    auto things = MapMgr::AllBaseCampMonsterDic().Size();
    std::string addedHere = DifferenceAtTheServer(game.server);
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Show("UserInforUI");
    EXPECT_NE(game.Text("UserInforUI/totalPower"), "0") << "the player's card shows no power for the line-up";
    game.Picture("UserInforUI_team");
    game.Tap("UserInforUI/confirmButton");
    game.Start();
    EXPECT_EQ(GlobalVariable::GameState(), GameState::PlunderMode);
    EXPECT_EQ(Model::PlunderProgressState(), ObservationPeriod);
    game.Step(0.1);
    EXPECT_GT(std::stoi(game.Text("PlunderInProgressUI/winText")), 0) << "the trophies for a victory are not shown";
    game.Picture("RaidObservation");
    game.SendAll();
    EXPECT_EQ(Model::PlunderProgressState(), SafetyPeriod);
    ASSERT_TRUE(game.Until([] { return !Model::AllCollectData().Empty(); })) << "the dragons collected nothing";
    game.Picture("RaidCollecting");

    // The test fells the guards itself, so that the fight ends soon.
    ASSERT_TRUE(game.Until([] { return PlunderMgr::Fight().IsFighting(); }));
    game.Step(1);
    game.Picture("RaidFight");
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::EnemyCamp))
        member.fighter->body.DeductionHP(1 << 30);
    ASSERT_TRUE(game.Until([] { return Model::PlunderProgressState() == BattleOverPeriod; }));
    int32_t before = PlayerData::TrophyCount();
    game.Tap("PlunderInProgressUI/retreatButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    EXPECT_EQ(Model::StarMount(), 3);
    EXPECT_GT(PlayerData::TrophyCount(), before);
    game.Step(6);
    game.Picture("PlunderSettlementUI");
    game.driver->Press(engine::Key::Escape);
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI); }));
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_EQ(MapMgr::AllBaseCampMonsterDic().Size(), things);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(PlunderBattleCombatRecordModel::PlunderHistoryAttackList().size(), 1u);
    game.Step(1);
    EXPECT_EQ(DifferenceAtTheServer(game.server), addedHere);
}

TEST(Raid, BringsNoHaulHomeWhereFiftyLootBallsLie)
{
    Raid game;
    while (TrophyBallMgr::BaseCampTrophyBallList().size() < 49) ComUtil::AddPlayerData({{10201, 1}});
    for (int time = 0; time < 2; time++) {
        CutOffRaid::Begin({});
        CutOffRaid::AddToHaul(10201, 1);
        CutOffRaid::AddTroplyEnterMainSence();
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 50u);
    }
    EXPECT_TRUE(PlunderUIModel::CheckReady());
    EXPECT_TRUE(CommonObjectMgr::ThirdLevelTip()->node->IsActive()) << "the player is not warned";
}

TEST(Raid, GivesTheRewardOfTheDaysVictoriesOnce)
{
    Raid game;
    PlunderRewardData& stage = game.Row<PlunderRewardData>(1);
    stage.num = 0;  // victories that the reward needs; the player has none
    const std::string before = DifferenceAtTheServer(game.server);
    const int32_t gems = PlayerData::CurrentGem();
    const size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    for (int time = 0; time < 2; time++) {
        PlunderDailyRewardModel::Receive(1);
        game.Step(1);
        EXPECT_EQ(PlayerData::CurrentGem(), gems + stage.gem.at(0));
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        EXPECT_EQ(DifferenceAtTheServer(game.server), before);
    }
}

TEST(Raid, IsFreeOnceOnEachDay)
{
    Raid game;
    for (int day = 0; day < 2; day++) {
        game.server.SetClock(game.server.Now() + 86400'000);
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.1);
        game.Show("PlunderUI");
        ASSERT_EQ(RaidPrivileges::PlunderFreeTimes(), 1);
        RaidPrivileges::DelPlunderFreeTimes();
        UIMgr::HideUI(UIDef::PlunderUI);
        game.Show("PlunderUI");
        EXPECT_EQ(RaidPrivileges::PlunderFreeTimes(), 0);
        UIMgr::HideUI(UIDef::PlunderUI);
    }
}

TEST(Raid, CountsForTheSevenDaysWhenItIsWon)
{
    Raid game;
    const auto now = uint64_t(TimerMgr::GetSeconds());
    GameProto::Get_activity_task_config_response event;
    event.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    event.mutable_background()->set_end_time(now + 1000);
    GameProto::Activity_task_daily_config& day = *event.mutable_task()->add_list();
    day.set_start_time(now);
    GameProto::Activity_task_daily_item& task = *day.add_list();
    task.set_only_id(1);
    task.set_type(uint32_t(Qitianle_TaskType::PlunderWin));
    task.set_need_num(5);
    int32_t counted = 0;
    game.server.Heard = [&](const MsgData& said) {
        counted += said.cmd == NetAPIDef::eCTS_UPDATE_ACTIVITY_TASK_PROGRESS;
    };
    GameProto::Plunder_response result;
    result.set_state(GameProto::PLUNDER_WAR_STATE_SUCCESS);
    game.server.Reply(result);
    RaidVerdict::Ask({.stars = 2, .isDuel = true, .isCutOff = true});
    game.Step(0.1);
    game.server.Reply(event);
    QitianleModel::RequestQitianleTaskData();
    game.Step(0.2);
    EXPECT_EQ(counted, 1) << "a fight settled before the event was loaded";

    for (int32_t stars : {0, 2}) {
        game.server.Reply(result);
        Model::SettleDuel(stars);
        game.Step(0.1);
        EXPECT_EQ(counted, stars > 0 ? 2 : 1);
    }
}

TEST(Raid, AndADuelNeverBeginTogether)
{
    Raid game;
    const int32_t gems = PlayerData::CurrentGem();
    const auto duel = [] { PlunderArenaUIModel::PlunderBattleStart(int32_t(Neighbours::All()[0].id)); };
    game.Row<ConstValue>(1404).value = 10;
    game.Show("PlunderUI");
    game.driver->Tap(game.driver->PlaceOf("PlunderUI/plunderButton"));
    duel();
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI)) << "two opponents are sought at once";
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI); }));
    game.Step(3);
    duel();  // from a card that is still open
    game.Step(3);
    EXPECT_EQ(LeagueWarModel::State(), LeagueWarProgressState::Null);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::PlunderBattleUI));
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST(Raid, DoesNotBeginWhenThePriceWasSpentDuringTheSearch)
{
    Raid game;
    game.Row<ConstValue>(1404).value = 10;
    const auto duel = [] { PlunderArenaUIModel::PlunderBattleStart(int32_t(Neighbours::All()[0].id)); };
    const auto raid = [&] { game.driver->Tap(game.driver->PlaceOf("PlunderUI/plunderButton")); };
    for (const std::function<void()>& begin : {std::function<void()>(raid), std::function<void()>(duel)}) {
        PlayerData::SetCurrentGold(PlunderUIModel::PlunderCost());
        PlayerData::SetCurrentGem(PlunderArenaUIModel::ChallengeCost());
        game.Show("PlunderUI");
        begin();
        PlayerData::SetCurrentGold(0);
        PlayerData::SetCurrentGem(0);
        game.Step(5);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::ShopUI));
        EXPECT_TRUE(OnIsland());
        EXPECT_EQ(PlayerData::CurrentGem(), 0);
        UIMgr::HideUI(UIDef::ShopUI);
        UIMgr::HideUI(UIDef::PlunderUI);
        game.Step(1);
    }
}

TEST(Raid, KeepsItsOpponentWhenThePriceOfAnotherWasSpentDuringTheSearch)
{
    Raid game;
    game.Start();
    const int32_t enemy = Model::Enemy().id;
    game.driver->Tap("PlunderInProgressUI/nextPlayerButton");
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::LinkServerUI));
    PlayerData::SetCurrentGold(0);
    game.Step(5);
    EXPECT_EQ(Model::Enemy().id, enemy);
    EXPECT_EQ(PlayerData::CurrentGold(), 0);
}

TEST(Raid, PaysForNoIslandTooManyWhenTheNoticeOfTheSearchCloses)
{
    for (auto [tapped, paid] : {std::pair("nextPlayerButton", 1), {"startPlunderButton", 0}}) {
        Raid game;
        game.Start();
        const engine::Vec2 then = game.driver->PlaceOf(std::string("PlunderInProgressUI/") + tapped);
        game.driver->Tap("PlunderInProgressUI/nextPlayerButton");
        game.Step(1);
        LinkServerUI::Close();  // as when the goods of an earlier purchase arrive
        game.driver->Tap(then);
        game.Step(5);
        EXPECT_EQ(Model::NextCount(), paid) << tapped;
    }
}

TEST(Raid, TheArenaKnowsItsRankingAlsoWhenTheGameBeginsInAChapter)
{
    TestGame game;
    GlobalVariable::SetGameState(GameState::LevelModel);
    PlunderArenaUIModel::InitDataFormServer();
    game.Step(0.2);
    EXPECT_FALSE(LeaderboardModel::RankDic(GameProto::RANK_TYPE_PLUNDER).empty());
}

TEST(Raid, OpensNoCardForADuelInTheMiddleOfIt)
{
    enum { OnTheIsland, SeekingRevenge, InARaid };
    for (auto when : {OnTheIsland, SeekingRevenge, InARaid}) {
        Raid game;
        if (when == SeekingRevenge) PlunderUIModel::TakeRevenge(int32_t(Neighbours::All()[1].id));
        if (when == InARaid) game.Start();
        PlayerDetailedInforUICtrl::AskFor(int32_t(Neighbours::All()[0].id),
                                          {{PlunderArenaUIModel::ChallengeCost(), PlunderArenaUIModel::CanBeginDuel,
                                            PlunderArenaUIModel::PlunderBattleStart}});
        game.Step(1);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::PlayerDetailedInforUI), when == OnTheIsland) << when;
    }
}

TEST(Raid, ShowsADaysRewardUntilTheNextTouchWhichWorksAsUsual)
{
    Raid game;
    game.Show("PlunderUI");
    game.Tap("PlunderUI/plunderDailyRewardItemList_0/stageButton");
    ASSERT_TRUE(game.Visible("PlunderUI/plunderDailyRewardShowItem"));
    game.Tap("PlunderUI/battlePlaybackUIButton");
    EXPECT_FALSE(game.Visible("PlunderUI/plunderDailyRewardShowItem"));
    EXPECT_TRUE(game.Visible("PlunderUI/battleCombatRecordUI"));
}

TEST(Raid, ADuelInTheArenaIsFoughtOutAndSettled)
{
    Raid game;
    std::string addedHere = DifferenceAtTheServer(game.server);
    game.Row<ConstValue>(1404).value = 10;
    game.Row<RankData>(2).needScore = 1;  // any victory leads into this grade
    game.EnterArena();
    game.Picture("PlunderArena");
    game.Tap("PlunderUI/allianceIconButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::LeagueDetailUI));
    UIMgr::HideUI(UIDef::LeagueDetailUI);
    game.Tap("PlunderUI/challengeButton");
    game.Tap("PlayerDetailedInforUI/plunderBattleButton");
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; }));
    EXPECT_EQ(PlayerData::CurrentGem(), 100 - PlunderArenaUIModel::ChallengeCost());
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::PlunderBattleUI));
    EXPECT_FALSE(game.Visible("MainUI"));
    const auto& rivals = LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp);
    EXPECT_EQ(rivals.size(), Neighbours::Find(uint32_t(Model::Enemy().id))->dragons.size());
    Vec3 island = CameraGestureMgr::Instance()->CameraPosition();
    game.driver->Drag({300, 300}, {900, 400});
    engine::Input::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Up});
    game.Step(2);
    engine::Input::Handle({.kind = engine::InputEvent::Kind::FocusLost});
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), island) << "the player moved the island behind the duel";
    game.Picture("PlunderBattleUI");
    EXPECT_FALSE(game.Visible("PlunderBattleUI/enemyList_0/dieImage"));
    for (const auto& member : rivals) member.fighter->body.DeductionHP(1 << 30);
    game.Step(0.1);
    EXPECT_TRUE(game.Visible("PlunderBattleUI/enemyList_0/dieImage"));

    int32_t before = PlayerData::TrophyCount();
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    EXPECT_GT(Model::StarMount(), 0);
    EXPECT_GT(PlayerData::TrophyCount(), before);
    EXPECT_TRUE(Model::AllCollectData().Empty());
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::SegmentChangeUI); }));
    game.Step(5);  // it closes by itself
    EXPECT_EQ(game.Text("PlunderSettlementUI/segmentLevelText"), "II");
    game.driver->Press(engine::Key::Enter);
    game.Step(2);
    EXPECT_TRUE(game.Visible("PlunderUI/challengeButton")) << "the ranking has closed";
    EXPECT_EQ(game.Text("PlunderUI/myRandTrophyMountText"), std::to_string(PlayerData::TrophyCount()));
    EXPECT_TRUE(game.Visible("MainUI"));
    EXPECT_EQ(PlunderBattleCombatRecordModel::PlunderHistoryAttackList().size(), 1u);
    EXPECT_EQ(DifferenceAtTheServer(game.server), addedHere);
}

TEST(Raid, AnImpatientWinnerSeesHisNewGradeInTheLobby)
{
    Raid game;
    game.Row<RankData>(2).needScore = 1;
    game.EnterArena();
    game.Tap("PlunderUI/challengeButton");
    game.Tap("PlayerDetailedInforUI/plunderBattleButton");
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == LeagueWarProgressState::Start; }));
    for (const auto& member : LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp)) {
        member.fighter->body.DeductionHP(1 << 30);
    }
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderSettlementUI); }));
    game.Step(3);
    while (UIMgr::IsOpen(UIDef::PlunderSettlementUI)) {
        game.driver->Tap("PlunderSettlementUI/returnPlunderButton");
        game.Step(0.1);
    }
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::SegmentChangeUI); }));
}

TEST(Raid, FindsAnotherOpponentOnceThePlayerHasCancelledTheSearchForTheLast)
{
    Raid game;
    game.Start();
    const int32_t enemy = Model::Enemy().id;
    game.Tap("PlunderInProgressUI/returnButton");
    ASSERT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::PlunderUI) && !MapMgr::IsMapInitialzeLoading(); }));
    game.Step(2);
    game.server.Reply(GameProto::Plunder_response());  // the opponent can no longer be raided
    game.Tap("PlunderUI/plunderButton");
    game.Step(5);
    EXPECT_TRUE(game.Visible("PlunderUI/plunderStartMask")) << "the search ended by itself";
    game.Tap("PlunderUI/plunderCancelButton");
    game.Start();
    EXPECT_NE(Model::Enemy().id, enemy);
}

TEST(Raid, ThatWasCutOffIsReadFromOldDatabasesToo)
{
    TestGame game;
    LocalCache::Init(7);
    auto store = [](const char* haul, const char* exits) {
        LocalCache::Store().Run("REPLACE INTO plunder_army_data VALUES (1, '[0,0,0,0,0]', '[]', ?, ?)", haul, exits);
        CutOffRaid::Load();
    };
    store("[]", "");
    EXPECT_FALSE(CutOffRaid::Kept());
    store("[10201,10201]", "[]");
    ASSERT_TRUE(CutOffRaid::Kept());
    EXPECT_EQ(CutOffRaid::Kept()->haul.Get(10201), 2);
    EXPECT_EQ(CutOffRaid::Kept()->exit.enemyId, 0) << "a settled raid was taken for an open one";
    LocalCache::Store().Run(
        "INSERT INTO plunder_history_army_data VALUES (-1, 70003, 80, 0, -9, 5, '', 1, 'Nib', 0, 0, 0, 12, '[]')");
    store("[10201]", R"([{"starLevel":0,"startTime":5,"enemyId":70003,"myTrophy":70,"enemyTrophy":80,"nextMount":3}])");
    ASSERT_TRUE(CutOffRaid::Kept() && CutOffRaid::Kept()->entry);
    EXPECT_EQ(CutOffRaid::Kept()->entry->name, "Nib");
    EXPECT_EQ(Model::NextCount(), 3);
}

TEST(Raid, ASecondFingerPutsDownTheDragonThatTheFirstOneHolds)
{
    Raid game;
    game.Start();
    game.SendAll();
    game.Step(1);
    MapObject* held = nullptr;
    for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp)) {
        if (held && held->IsDraged()) break;
        Vec2 from = PlaceOf(*member.fighter);
        game.driver->Release();
        game.driver->Hold(from, from + Vec2(80, 40));
        held = DragObjectMgr::DragObject();
    }
    ASSERT_TRUE(held && held->IsDraged());
    constexpr int another = 3;  // 1 and 2 are the buttons of the mouse
    engine::Gestures::Down(another, {500, 500});
    engine::Gestures::Up(another, {500, 500});
    game.driver->Release();
    game.Step(1);
    EXPECT_FALSE(held->IsDraged());
    EXPECT_NE(held->CurrentStatus(), StatusName::Drag);
    EXPECT_FALSE(DragObjectMgr::StartResponse());
}
