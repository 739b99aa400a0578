#include <network.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/features/handbook/Handbook_IdItem.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/handbook/HandbookUICtrl.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t flower = 20101, bush = 20102, dragon = 55002, wonder = 20118;

// A player on the first island.
struct Collector : TestGame {
    Collector() { Enter(); }

    void Enter()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        Step(0.1);
    }
};

const MapObjectData& RowOf(int32_t id) { return *TableDataMgr::GetSingleMapObjectData(id); }

void Have(int32_t id) { HandbookModel::UnlockOneHandBook(RowOf(id)); }

void Open(int32_t id) { HandbookModel::ClickHandBook_IdData(HandbookModel::EntryOf(RowOf(id))); }

// The path of the thing's card. The panel has to show the chain to which the thing belongs.
std::string CardOf(int32_t id)
{
    for (auto* row : UIMgr::GetUI<HandbookUICtrl>(UIDef::HandbookUI)->idWrapContent->ItemList()) {
        auto* card = static_cast<Handbook_IdItem*>(row);
        if (card->Data()->TableData().id == id) return Format("HandbookUI/{0}/canClickContent", card->node->Name());
    }
    return "nowhere";
}

void Know(std::initializer_list<int32_t> ids)
{
    for (int32_t id : ids) {
        Have(id);
        Open(id);
    }
}

TEST(Handbook, WhatThePlayerGetsWaitsThereUntilItsCardIsOpened)
{
    Collector game;
    int32_t waiting = HandbookModel::CanClickCount();
    EXPECT_EQ(HandbookModel::GetHandbookStatus(wonder), HandbookStatus::Locked);
    MapMgr::OutPutOneMapObject(MapMgr::GetMapGridData(8, 2)->entity->node->WorldPosition(), RowOf(wonder));
    game.Step(0.5);
    EXPECT_EQ(HandbookModel::GetHandbookStatus(wonder), HandbookStatus::UnlockButNoClick);
    EXPECT_EQ(HandbookModel::CanClickCount(), waiting + 1);

    int32_t score = HandbookModel::GetChainScoreValue();
    Open(wonder);
    Open(wonder);
    EXPECT_EQ(HandbookModel::GetChainScoreValue(), score + RowOf(wonder).chainScore);
    EXPECT_EQ(HandbookModel::CanClickCount(), waiting);

    Have(bush);
    game.Step(0.1);
    game.Restart();
    game.Enter();
    EXPECT_EQ(HandbookModel::GetHandbookStatus(wonder), HandbookStatus::Unlocked)
        << "the server has not kept the opened card";
    EXPECT_EQ(HandbookModel::GetHandbookStatus(bush), HandbookStatus::UnlockButNoClick);
    EXPECT_EQ(HandbookModel::TypeOf(RowOf(flower))->Status(), HandbookStatus::Unlocked);
    LeaderboardModel::RequestRankData(GameProto::RANK_TYPE_SIGN);
    game.Step(0.1);
    EXPECT_EQ(LeaderboardModel::MyRankData(GameProto::RANK_TYPE_SIGN)->info->score(),
              uint32_t(HandbookModel::GetChainScoreValue()));

    LocalCache::Init(1);
    HandbookModel::SaveHandbookData();
    const size_t cards = LocalCache::LoadTable("hand_book_data").Size();
    GlobalVariable::SetGameState(GameState::EventTemplate);
    HandbookModel::SaveHandbookData();
    EXPECT_EQ(LocalCache::LoadTable("hand_book_data").Size(), cards)
        << "a festival's island, which knows fewer things, overwrote the cards";
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    Know({bush});
    HandbookModel::LoadGameDataFromCache();
    EXPECT_EQ(HandbookModel::GetHandbookStatus(wonder), HandbookStatus::Unlocked)
        << "the device has not kept the opened card";
    EXPECT_EQ(HandbookModel::GetHandbookStatus(bush), HandbookStatus::UnlockButNoClick);
}

TEST(Handbook, NothingIsCollectedInARaid)
{
    Collector game;
    GlobalVariable::SetGameState(GameState::PlunderMode);
    Have(wonder);
    EXPECT_EQ(HandbookModel::GetHandbookStatus(wonder), HandbookStatus::Locked);
}

TEST(Handbook, CardsOfDragonsMakeAllDragonsStronger)
{
    TestGame game;
    game.Row<MapObjectData>(dragon).level = 2;
    game.Row<MapObjectData>(dragon).rarity = 2;
    game.Row<MapObjectData>(55003).level = 5;
    game.Row<MapObjectData>(55003).rarity = 4;
    HandbookModel::LoadGameDataFromServer({});
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    Know({dragon});
    EXPECT_EQ(HandbookModel::SeverBonus(), 40);
    Know({55003, flower});
    EXPECT_EQ(HandbookModel::SeverBonus(), 477);
    Know({55001});
    EXPECT_EQ(HandbookModel::SeverBonus(), 477) << "an egg counted as a dragon";
}

TEST(Handbook, RoundsHalfAHundredthOfAPercentToTheEvenDigit)
{
    EXPECT_FLOAT_EQ(HandbookModel::RoundedBonus(0.01225f), 0.0122f);
    EXPECT_FLOAT_EQ(HandbookModel::RoundedBonus(0.01235f), 0.0124f);
}

TEST(Handbook, ThePanelLeadsFromItsPartsToTheCards)
{
    Collector game;
    game.Row<ChainRewardData>(1).needScore = 1;
    Know({20101, 20102, 20103, 20201, 20202, 20301, 20501, 55001, 55002, 30101, 10101, 10102});
    while (auto entry = HandbookModel::GetFirstUnlockHandbook()) HandbookModel::ClickHandBook_IdData(entry);
    game.Show("MainUI");
    EXPECT_EQ(game.Text("MainUI/handbookButton/badge/count"), "1") << "the one reward is not counted";
    game.Tap("MainUI/handbookButton");
    game.Step(0.6);
    EXPECT_TRUE(game.Visible("HandbookUI/groupWrapContent"));
    EXPECT_FALSE(game.Visible("HandbookUI/backButton"));
    EXPECT_FALSE(game.Visible("HandbookUI/skipButton"));
    game.Picture("HandbookParts");

    const size_t flowers = TableDataMgr::GetSingleChainTypeData(201)->illustrationList.size();
    const engine::Vec2 edge = game.driver->PlaceOf("HandbookUI/groupWrapContent/unlockContent") + engine::Vec2(0, 180);
    game.driver->Hold(edge, edge, 0.2);  // the pressed card shrinks away from the finger
    game.driver->Release();
    game.Step(0.5);
    EXPECT_EQ(game.Text("HandbookUI/titleText"), "图鉴-资源");
    EXPECT_EQ(game.Text("HandbookUI/objectWrapContent/countText"), "3/" + std::to_string(flowers));
    game.Picture("HandbookChains");
    game.Tap("HandbookUI/objectWrapContent/unlockContent");
    EXPECT_EQ(game.Text("HandbookUI/titleText"), "资源-花朵");
    game.Picture("HandbookCards");
    auto* cards = game.driver->Find("HandbookUI/idWrapContent")->Get<engine::ListView>();
    cards->MoveToTargetPosition(5);
    game.Tap("HandbookUI/backButton");
    game.Tap("HandbookUI/objectWrapContent/unlockContent");
    EXPECT_EQ(cards->ContentOffset().x, 0) << "the chain does not begin with its first card";
    for (int page = 0; page < 2; page++) game.Tap("HandbookUI/backButton");
    EXPECT_TRUE(game.Visible("HandbookUI/groupWrapContent"));
    EXPECT_FALSE(game.Visible("HandbookUI/backButton"));
}

TEST(Handbook, ATapOpensACard)
{
    Collector game;
    Know({55002, 55003, 55004});
    Have(55005);
    Have(wonder);
    game.Show("HandbookUI");
    game.Picture("HandbookWaiting");
    UIMgr::HideUI(UIDef::HandbookUI);

    HandbookUICtrl::Open(55005);
    game.Step(0.5);
    EXPECT_EQ(game.Text("HandbookUI/titleText"), "龙-樱花龙");
    game.Picture("HandbookDragons");
    game.driver->Tap(CardOf(55005));
    game.Step(1.5);
    game.Picture("HandbookStronger");
    EXPECT_EQ(game.Text("HandbookUI/combatAnimation/combatBonus"), "0.32%");
    EXPECT_EQ(HandbookModel::GetHandbookStatus(55005), HandbookStatus::Unlocked);

    UIMgr::HideUI(UIDef::HandbookUI);
    HandbookUICtrl::Open(wonder);
    game.Step(0.5);
    EXPECT_EQ(game.Text("HandbookUI/titleText"), "资源-花朵");
    game.Picture("HandbookWonder");
    game.driver->Tap(CardOf(wonder));
    game.Step(1.5);
    game.Picture("HandbookLegend");
    game.Step(3);
    game.Tap("HandbookUI/handBookRewardButton");
    game.Picture("HandbookRewards");
    game.Tap("HandbookRewardUI/closeButton");
    game.Tap("HandbookUI/chainScoreHelpButton");
    game.Picture("HandbookScores");
}

TEST(Handbook, ThePlayerCanGoBackWhileACardIsRevealed)
{
    Collector game;
    Have(bush);
    HandbookUICtrl::Open(bush);
    game.Step(0.5);
    game.driver->Tap(CardOf(bush));
    game.Step(0.1);
    game.Tap("HandbookUI/backButton");
    game.Tap("HandbookUI/objectWrapContent/unlockContent");
    EXPECT_TRUE(game.Visible("HandbookUI/idWrapContent")) << "taps do nothing after the reveal";
}

TEST(Handbook, GivesEachRewardForScoreAndDragonsOnce)
{
    Collector game;
    int32_t steps[] = {1, 2, 100000};
    for (int32_t i = 0; i < 3; i++) game.Row<ChainRewardData>(1 + i).needScore = steps[i];
    Know({55005});
    game.Show("HandbookRewardUI");
    using Status = HandBookRewardItemStatus;
    auto lines = HandBookRewardModel::HandBookRewardList();
    ASSERT_GE(lines.size(), 3);
    EXPECT_EQ(lines[0]->Status(), Status::Available);
    EXPECT_EQ(lines[1]->Status(), Status::Available);
    EXPECT_EQ(lines[2]->Status(), Status::NoAvailable);

    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    int32_t score = lines[0]->Data().id, dragon = lines[1]->Data().id;
    BackpackModel::LoadGameDataFromServer();  // the answer will lack the rewards that are taken below
    lines[0]->RecieveReward();
    EXPECT_NE(lines[0]->Data().id, score) << "the next reward is not offered at once";
    lines[1]->RecieveReward();
    lines[1]->RecieveReward();
    EXPECT_EQ(lines[1]->Data().id, dragon) << "the reward left the list before the player had seen it";
    int32_t count = 0;
    EXPECT_TRUE(HandBookRewardModel::CheckHaveReward(count));
    EXPECT_EQ(count, 1) << "another reward than the second one for the score can be taken";
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 2);
    game.Step(0.1);
    EXPECT_TRUE(HandBookRewardModel::IsRecieved(score));
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");

    game.Restart();
    game.Enter();
    EXPECT_TRUE(HandBookRewardModel::IsRecieved(score) && HandBookRewardModel::IsRecieved(dragon));
}

}  // namespace
