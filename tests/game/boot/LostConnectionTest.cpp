#include <gtest/gtest.h>

#include <network.pb.h>

#include "engine/assets/Files.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Camera.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/boot/AssetFolder.h"
#include "game/boot/GameMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/proto/Codec.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

using namespace engine;

namespace {

struct LostConnection : testing::Test, Program {
    LostConnection()
    {
        UntilTheIslandStands();
        driver->Step(1);
    }
    // The player's gems, gold and stone as the client knows them. PurseAtTheServer returns what the server knows.
    static std::vector<int64_t> Purse()
    {
        return {PlayerData::CurrentGem(), PlayerData::CurrentGold(), PlayerData::CurrentStone()};
    }
    std::vector<int64_t> PurseAtTheServer()
    {
        auto owned = GameAtTheServer(*server).essential_data();
        return {int64_t(owned.diamond()), int64_t(owned.coin()), int64_t(owned.stone())};
    }
    void ExpectTheIslandOfTheServer()
    {
        EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
        EXPECT_FALSE(GameMgr::IsAutoReconnecting());
        EXPECT_EQ(UIMgr::CurrentUI()->ObjectName(), UIDef::MainUI);
        EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
        EXPECT_EQ(DifferenceAtTheServer(*server), "");
        EXPECT_EQ(Purse(), PurseAtTheServer());
    }

    // Pays for the goods in the store, but the proof of the payment does not reach the server.
    void PayWithoutReceipt(const PurchaseData& goods)
    {
        AntiAddictionMgr::Initialize(true, true);
        DesktopNative::Get().payment = DesktopNative::Payment::NotVerified;
        PurchaseMgr::StartPurchase(goods);
        driver->Step(1);
        DesktopNative::Get().payment = DesktopNative::Payment::Paid;
    }

    void SleepForANight() { Time::SetLocal(Time::LocalMilliseconds() + 8 * 3600 * 1000, 0); }

    void CloseNotices()
    {
        for (const char* button : {"ReConnectUI/closeBtn", "NetErrorUI/background/confirmButton"}) {
            if (driver->Visible(std::string(button).substr(0, std::string(button).find('/')))) driver->Tap(button);
        }
    }
};

}  // namespace

TEST_F(LostConnection, AfterALostAnswerTheClientShowsWhatTheServerDid)
{
    int32_t gems = PlayerData::CurrentGem();
    ASSERT_EQ(MailModel::UnReciveMailCount(), 1);
    losesAnswers = true;
    MailModel::ReceiveMail(0);
    driver->Step(0.1);
    listener->HangUp();
    losesAnswers = false;
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 10);
    EXPECT_EQ(MailModel::UnReciveMailCount(), 0);
}

TEST_F(LostConnection, ErrorsInTheBackgroundAreShownWhenThePlayerReturns)
{
    GameProto::Game_common_response refusal;
    refusal.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    const MsgData endings[] = {{NetAPIDef::eSTC_ERROR_FLOW, 0, {}},
                               {NetAPIDef::eSTC_GAMESER_UPDATE_OBJECT, 0, Codec::Encode(refusal)},
                               {NetAPIDef::sSTC_GAMESER_LINK_ERROR, 0, {}}};
    for (const MsgData& ending : endings) {
        SCOPED_TRACE(ending.cmd);
        loop->Handle({InputEvent::Kind::Minimised});
        driver->Step(1);
        listener->SendToAll(conversations::Frame(ending));
        driver->Step(1);
        listener->HangUp();
        driver->Step(1);
        loop->Handle({InputEvent::Kind::Restored});
        driver->Step(2);
        driver->Tap("NetErrorUI/background/confirmButton");
        driver->Step(5);
        ExpectTheIslandOfTheServer();
    }
}

TEST_F(LostConnection, AMinimisedGameStaysConnected)
{
    loop->Handle({InputEvent::Kind::Minimised});
    driver->Step(300);
    loop->Handle({InputEvent::Kind::Restored});
    driver->Step(0.1);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, ANewNetworkOnlyEndsAConnectionToAnotherMachine)
{
    int breaks = 0;
    NetMgr::OnDisconnected().Add(nullptr, [&] { breaks++; });
    for (auto network : {Device::Reachability::None, Device::Reachability::Local}) {
        Device::Get().reachability = network;
        driver->Step(2);
    }
    EXPECT_EQ(breaks, 0);
    GameServers::Get().GameServerHost = "localhost";  // stands for a distant server
    Device::Get().reachability = Device::Reachability::Carrier;
    driver->Step(5);
    EXPECT_EQ(breaks, 1);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, TheClientWaitsForANetworkBeforeItReconnects)
{
    Device::Get().reachability = Device::Reachability::Local;
    driver->Step(3);
    // Either the connection breaks first, or the client notices that the network is gone.
    for (bool breaksFirst : {true, false}) {
        GameServers::Get().GameServerHost = "localhost";  // stands for a distant server
        Device::Get().reachability = Device::Reachability::None;
        isOffline = true;
        if (breaksFirst) listener->HangUp();
        driver->Step(9);
        EXPECT_FALSE(driver->Visible("InformUI")) << "a request has failed";
        Device::Get().reachability = Device::Reachability::Local;
        isOffline = false;
        driver->Step(3);
        ExpectTheIslandOfTheServer();
    }
}

TEST_F(LostConnection, TheLoginNeverStopsAtTheLoadingBar)
{
    for (int frames = 0; frames < 10; frames++) {
        bool isAway = frames % 3 == 2;
        SCOPED_TRACE(Format("{0} frames after connecting{1}", frames, isAway ? ", minimised" : ""));
        Start();
        while (NetMgr::GetClientState() != SocketState::Connected) {
            driver->Step(1.0 / 30);
            ReadTheNews();
        }
        driver->Step(frames / 30.0);
        losesAnswers = true;
        if (isAway) loop->Handle({InputEvent::Kind::Minimised});
        listener->HangUp();
        driver->Step(0.1);
        losesAnswers = false;
        if (isAway) loop->Handle({InputEvent::Kind::Restored});
        driver->Step(10);
        CloseNotices();
        driver->Step(10, 10);
        ExpectTheIslandOfTheServer();
    }
}

TEST_F(LostConnection, ABreakInTheBackgroundWhileTheIslandLoadsNeedsNoTap)
{
    Start();
    while (!NetMgr::IsLoggedIn() || !OnIsland()) {
        driver->Step(1.0 / 30);
        ReadTheNews();
    }
    driver->Step(0.1);
    ASSERT_TRUE(MapMgr::IsMapInitialzeLoading());
    loop->Handle({InputEvent::Kind::Minimised});
    listener->HangUp();
    driver->Step(3);
    loop->Handle({InputEvent::Kind::Restored});
    driver->Step(5);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, AfterAnUnreadableAnswerThePlayerCanLogInAgain)
{
    using enum NetAPIDef::Id;
    for (int32_t cmd : {eCTS_ACCESS_GET_TIME, eCTS_LOGIN_LOGIN, eCTS_GAMESER_GET_SAVE_INDEX}) {
        SCOPED_TRACE(cmd);
        int32_t question = 0;
        server->Heard = [&](const MsgData& request) {
            losesAnswers = !question && request.cmd == cmd;
            if (losesAnswers) question = request.flow;
        };
        Start();
        Until([&] {
            ReadTheNews();
            return question > 0;
        });
        listener->SendToAll(conversations::Frame({cmd + 1, question, "\xFF"}));
        driver->Step(8);
        driver->Tap("ReConnectUI/closeBtn");
        driver->Step(8);
        ExpectTheIslandOfTheServer();
        server->Heard = nullptr;
    }
}

TEST_F(LostConnection, AServerWhoseNameIsUnknownIsTriedAgain)
{
    GameServers::Get().GameServerHost = "nowhere.invalid";
    listener->HangUp();
    driver->Step(5);
    ExpectTheIslandOfTheServer();

    forgesPage = [](const std::string& page) { return text::Replace(page, "[\"127.0.0.1", "[\"nowhere.invalid"); };
    Start();
    Until([&] {
        ReadTheNews();
        return driver->Visible("NetErrorUI");
    });
    forgesPage = {};
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(8);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, WhenReconnectingIsRefusedThePlayerCanReadWhy)
{
    webPage = R"({"control_status":true,"Cn_announce":"维护中"})";
    listener->HangUp();
    driver->Step(20);
    webPage = "";
    driver->Tap("UrgentAnnouncementUI/closeButton");  // nothing must cover the button
    driver->Step(8);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, AfterGivingUpTheGameWaitsForThePlayer)
{
    // Comparing these files takes a frame for each.
    const VersionInfo list = *AssetFolder::List();
    for (const UpdateFileInfo& file : list.files) {
        Files::Write(disk.Path("updates/" + file.filePath), *Files::Read(AssetFolder::PathOf(file.filePath)));
    }
    isOffline = true;
    listener->HangUp();
    driver->Step(11);
    isOffline = false;
    driver->Tap("InformUI/closeBtn");
    driver->Step(10, 1);
    EXPECT_TRUE(driver->Visible("ReConnectUI"));
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed) << "the game logged in behind the dialog";
    driver->Tap("ReConnectUI/closeBtn");
    driver->Step(5);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, RestoringPurchasesWithoutAnAnswerEndsAndCanBeRepeated)
{
    const PurchaseData& gems = *TableDataMgr::GetSinglePurchaseData(101);
    int32_t before = PlayerData::CurrentGem();
    PayWithoutReceipt(gems);

    server->Heard = [&](const MsgData& request) { losesAnswers = request.cmd == NetAPIDef::eCTS_QUERY_TICKET; };
    UIMgr::ShowUI(UIDef::RestorePurchaseUI);
    driver->Step(0.5);
    driver->Tap("RestorePurchaseUI/restoreButton");
    driver->Step(1);
    EXPECT_TRUE(driver->Visible("LinkServerUI"));
    listener->HangUp();
    driver->Step(5);
    EXPECT_FALSE(driver->Visible("LinkServerUI"));
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);

    server->Heard = nullptr;
    losesAnswers = false;
    driver->Tap("RestorePurchaseUI/restoreButton");
    driver->Step(1);
    EXPECT_EQ(PlayerData::CurrentGem(), before + gems.diamondCount);
}

TEST_F(LostConnection, ATicketWithoutAnAnswerDoesNotStopTheOthers)
{
    int32_t before = PlayerData::CurrentGem(), question = 0;
    auto pay = [this](int32_t id) {
        const PurchaseData& gems = *TableDataMgr::GetSinglePurchaseData(id);
        PayWithoutReceipt(gems);
        return gems.diamondCount;
    };
    pay(101);
    int32_t second = pay(102);
    server->Heard = [&](const MsgData& request) {
        losesAnswers = request.cmd == NetAPIDef::eCTS_QUERY_TICKET &&
                       Codec::Parse<RechargeProto::Restore_ticket_request>(*request.data)->ticket_id() == 1;
        if (losesAnswers) question = request.flow;
    };
    listener->HangUp();
    driver->Step(5);
    listener->SendToAll(conversations::Frame({NetAPIDef::eSTC_QUERY_TICKET, question, "\xFF"}));
    driver->Step(1);
    EXPECT_EQ(PlayerData::CurrentGem(), before + second) << "an unreadable answer ended the restore";

    int32_t third = pay(103);
    for (int breaks = 0; breaks < 2; breaks++) {
        listener->HangUp();
        driver->Step(5);
    }
    EXPECT_EQ(PlayerData::CurrentGem(), before + second + third) << "each restore waits for the same answer";
}

TEST_F(LostConnection, StaminaRecoversWhileTheMachineSleeps)
{
    PlayerData::SetCurrentAP(5);
    SleepForANight();
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(PlayerData::CurrentAP(), PlayerData::APCeiling());
}

TEST_F(LostConnection, ASignInElsewhereEndsBeforeTheGameReconnectsAfterSleep)
{
    int breaks = 0;
    NetMgr::OnDisconnected().Add(nullptr, [&] { breaks++; });
    ZendraNativeCallGame::LatestSignIn().isUnderWay = true;
    SleepForANight();
    driver->Step(1);
    EXPECT_EQ(breaks, 0);
    ZendraNativeCallGame::LatestSignIn().isUnderWay = false;
    driver->Step(5);
    EXPECT_EQ(breaks, 1);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, TheServersClockIsRightAfterTheMachineSleptDuringTheLogin)
{
    Start();
    while (!NetMgr::IsLoggedIn()) {
        driver->Step(1.0 / 30);
        ReadTheNews();
    }
    SleepForANight();
    driver->Step(8);
    ExpectTheIslandOfTheServer();
    EXPECT_NEAR(TimerMgr::GetSeconds(), double(server->Now()) / 1000, 1);
}

TEST_F(LostConnection, AReportThatCouldNotBeStoredIsNotLeftOnThisDeviceAlone)
{
    std::string kept = Files::Persistent("Cache/" + std::to_string(PlayerData::UserID()));
    Files::Delete(kept);
    Files::Write(kept, "full");
    driver->Hold(OnScreen({9, 6}), OnScreen({8, 6}), 0.3);
    KillServer();
    driver->Release();
    driver->Step(0.1);
    Files::Delete(kept);
    StartServer();
    driver->Tap("InformUI/closeBtn");
    driver->Step(10);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, WhenTheServerChangesToAnotherCopyItsIslandIsLoaded)
{
    auto restartOn = [this](const char* from, const char* to) {
        KillServer();
        Files::Write(disk.Path(to), *Files::Read(disk.Path(from)));
        StartServer();
        driver->Step(5);
    };
    auto buyGems = [this] {
        AntiAddictionMgr::Initialize(true, true);
        PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(101));
        driver->Step(1);
    };
    restartOn("server.db", "older.db");
    const auto things = ThingsOnTheIsland();
    ObjectSale::Sell(*MapMgr::GetMapGridData(9, 6)->entity.Get());
    // The number of reports tells the copies apart.
    for (int i = 0; i < 10; i++) PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_MONEY, 0, 1);
    driver->Step(1);
    const auto laterThings = ThingsOnTheIsland();
    restartOn("server.db", "newer.db");
    buyGems();
    // The server has not heard yet that something else stands there now.
    listener->HangUp();
    ObjectReport report;
    report.Add(*MapMgr::AddMapObjectOnGrid({9, 6}, 40101));
    report.Send(GameProto::OBJECT_ACT_TYPE_ADD);
    restartOn("older.db", "server.db");
    EXPECT_EQ(ThingsOnTheIsland(), things);
    ExpectTheIslandOfTheServer();
    buyGems();  // with the number of the purchase that the server has lost
    ExpectTheIslandOfTheServer();
    restartOn("newer.db", "server.db");
    EXPECT_EQ(ThingsOnTheIsland(), laterThings);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, AnObjectThatIsBeingDraggedReturnsToItsPlace)
{
    constexpr Point place(9, 6);
    for (double releasedAfter : {0.2, 1.0, 3.2}) {
        SCOPED_TRACE(releasedAfter);
        size_t things = ThingsOnTheIsland().size();
        driver->Hold(OnScreen(place), OnScreen({8, 6}), 0.3);
        ASSERT_TRUE(DragObjectMgr::DragObject());
        listener->HangUp();
        driver->Step(releasedAfter);
        driver->Release();
        driver->Step(5);
        ExpectTheIslandOfTheServer();
        EXPECT_EQ(ThingsOnTheIsland().size(), things);
        EXPECT_TRUE(MapMgr::GetMapGridData(place)->entity);
    }
}

TEST_F(LostConnection, ARaidDuringTheBreakShowsOnTheIslandAtOnce)
{
    constexpr Point raided(9, 6);
    auto news = AskServer<GameProto::Login_data>(*server, NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX);
    news.mutable_plunder_data()->mutable_history_list()->add_history_info()->set_enemy_id(70001);
    *news.mutable_plunder_data()->add_coord_list() = DataConvert::GetCoord(raided);
    server->Reply(news);
    driver->Hold(OnScreen(raided), OnScreen({8, 6}), 0.3);
    listener->HangUp();
    driver->Step(5);
    EXPECT_EQ(MapMgr::GetMapGridData(raided)->Status(), MapGridState::UnlockButDead);
    driver->Release();
    driver->Step(1);
    driver->Tap("PlunderInitialPromptUI/confirmButton");
    driver->Step(1);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(LandThatDiffersAtTheServer(*server), "");
}

TEST_F(LostConnection, AnObjectSoldDuringTheBreakIsPaidForOnce)
{
    MapObject* thing = MapMgr::GetMapGridData(9, 6)->entity.Get();
    ASSERT_TRUE(thing);
    int32_t gold = PlayerData::CurrentGold(), price = thing->BasicData().price;
    ASSERT_GT(price, 0);
    size_t things = ThingsOnTheIsland().size();
    listener->HangUp();
    ObjectSale::Sell(*thing);
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(PlayerData::CurrentGold(), gold + price);
    EXPECT_EQ(ThingsOnTheIsland().size(), things - 1);
}

TEST_F(LostConnection, AKeptReportThatTheServerRefusesIsTakenBackHere)
{
    auto things = ThingsOnTheIsland();
    losesAnswers = true;
    GameProto::Game_common_response refusal;
    refusal.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    // The server refuses the move twice, because the client sends it again after the break.
    server->Reply(refusal);
    server->Reply(refusal);
    driver->Hold(OnScreen({9, 6}), OnScreen({8, 6}), 0.3);
    driver->Release();
    driver->Step(0.1);
    EXPECT_NE(ThingsOnTheIsland(), things);
    listener->HangUp();
    losesAnswers = false;
    driver->Step(3);
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(ThingsOnTheIsland(), things);
}

TEST_F(LostConnection, ReportsAfterARefusedOneAreDroppedEvenIfTheProgramEnds)
{
    auto purse = Purse();
    GameProto::Game_common_response refusal;
    refusal.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    server->Reply(refusal);
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_MONEY, 0, 50);
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_MONEY, 0, -40);
    driver->Step(1);
    ASSERT_TRUE(driver->Visible("NetErrorUI"));
    Kill();
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(Purse(), purse);
}

TEST_F(LostConnection, WhenAReportIsMissingTheServersIslandIsLoaded)
{
    PlayerData::SetCurrentGem(PlayerData::CurrentGem() + 5);  // the server has not heard of these gems
    listener->SendToAll(conversations::Frame({NetAPIDef::eSTC_ERROR_FLOW, 0, {}}));
    driver->Step(0.5);
    listener->HangUp();
    driver->Step(0.5);
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(5);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, AGainThatCannotBeSentLeavesTheNextLoginAlone)
{
    listener->SendToAll(conversations::Frame({NetAPIDef::eSTC_ERROR_FLOW, 0, {}}));
    driver->Step(0.5);
    listener->HangUp();
    driver->Step(0.5);
    driver->Tap("NetErrorUI/background/confirmButton");
    for (int frame = 0; frame < 60 && !NetMgr::IsLoggedIn(); frame++) {
        BackpackModel::BackPackAddNoCheck(DirectModificationDataID::EvolutionaryMaterial, 1, {}, 0);
        driver->Step(0.03);
    }
    driver->Step(5);
    EXPECT_FALSE(driver->Visible("ReConnectUI"));
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, ALinkToTheIslandChangesNothing)
{
    driver->Hold(OnScreen({9, 6}), OnScreen({8, 6}), 0.3);
    driver->Release();
    driver->Step(1);
    auto things = ThingsOnTheIsland();
    UIMgr::ShowUI(UIDef::SettingUI);
    ZendraNativeCallGame::Call("GotoUI", "MainUI");
    driver->Step(1);
    EXPECT_EQ(ThingsOnTheIsland(), things);
    ExpectTheIslandOfTheServer();
    // The link does not close the notice of a lost connection either.
    KillServer();
    driver->Step(20);
    ASSERT_TRUE(driver->Visible("ReConnectUI"));
    ZendraNativeCallGame::Call("GotoUI", "MainUI");
    driver->Step(1);
    EXPECT_TRUE(driver->Visible("ReConnectUI"));
}

TEST_F(LostConnection, PurchasedGoodsArriveThoughTheirDeliveryWasLost)
{
    const PurchaseData& gems = *TableDataMgr::GetSinglePurchaseData(101);
    int32_t before = PlayerData::CurrentGem();
    PayWithoutReceipt(gems);
    losesAnswers = true;
    PurchaseMgr::StartPurchase(gems);  // first completes the purchase that is already paid
    driver->Step(1);
    losesAnswers = false;
    EXPECT_EQ(PlayerData::CurrentGem(), before);
    listener->HangUp();
    driver->Step(8);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(PlayerData::CurrentGem(), before + gems.diamondCount);
}

TEST_F(LostConnection, GoodsOfAnUnknownActivityArriveAtOnce)
{
    // The server has already added these gems, the client has not.
    PlayerData::SetCurrentGem(PlayerData::CurrentGem() - 120);
    GameProto::Server_send_purchase_rewared delivery;
    delivery.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    delivery.set_recharge_type(RechargeProto::RECHARGE_TYPE_ACTIVITY);
    delivery.set_product_id(987654);
    delivery.set_ticket_id(1);
    listener->SendToAll(conversations::Frame({NetAPIDef::eSTC_GAMESER_NOTIFY_PURCHASE, 0, Codec::Encode(delivery)}));
    driver->Step(5);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, GainsForTheBackpackArriveOnce)
{
    constexpr int32_t material = DirectModificationDataID::EvolutionaryMaterial;
    int32_t owned = BackpackModel::GetCount(material);
    for (bool isHeard : {false, true}) {
        SCOPED_TRACE(isHeard ? "the answer is lost" : "the report is lost");
        losesAnswers = isHeard;
        if (!isHeard) listener->HangUp();
        BackpackModel::BackPackAddNoCheck(material, 3, {}, 0);
        driver->Step(0.1);
        losesAnswers = false;
        if (isHeard) listener->HangUp();
        driver->Step(8);
        EXPECT_EQ(BackpackModel::GetCount(material), owned += 3);
        NetMgr::ReloadNow();
        driver->Step(8);
        EXPECT_EQ(BackpackModel::GetCount(material), owned) << "the server has another number of items";
    }
}

TEST_F(LostConnection, AGainIsNotRepeatedWhenPartOfItWasSpent)
{
    constexpr int32_t coin = DirectModificationDataID::UnionCurrency;
    BackpackModel::BackPackAddNoCheck(coin, 1000, {}, 0);
    LeagueShopModel::RefreshShopData();  // the first refresh of the shop is free
    driver->Step(0.5);
    losesAnswers = true;
    BackpackModel::BackPackAddNoCheck(coin, 500, {}, 0);
    ASSERT_TRUE(LeagueShopModel::RefreshShopData());
    driver->Step(0.3);
    losesAnswers = false;
    listener->HangUp();
    driver->Step(8);
    EXPECT_EQ(BackpackModel::GetCount(coin), 1500 - LeagueShopModel::CostCount());
}

TEST_F(LostConnection, AGainWhileTheBackpackLoadsStaysInIt)
{
    constexpr int32_t material = DirectModificationDataID::EvolutionaryMaterial;
    int32_t owned = BackpackModel::GetCount(material);
    BackpackModel::LoadGameDataFromServer();
    BackpackModel::BackPackAddNoCheck(material, 3, {}, 0);
    driver->Step(1);
    EXPECT_EQ(BackpackModel::GetCount(material), owned + 3);
}

TEST_F(LostConnection, ABackpackWhoseAnswerWasLostArrivesAfterTheBreak)
{
    constexpr int32_t chip = DirectModificationDataID::Chip;
    losesAnswers = true;
    BackpackModel::LoadGameDataFromServer();
    driver->Step(0.1);
    losesAnswers = false;
    listener->HangUp();
    driver->Step(10);
    BackpackModel::BackPackArticleAdd(chip, 1, {}, 0);
    EXPECT_EQ(BackpackModel::GetCount(chip), 1);
}

TEST_F(LostConnection, AnIslandThatDoesNotArriveIsRequestedAgain)
{
    server->Reply(GameProto::Login_data());  // the answer to the request for the save index
    GameProto::Login_data empty;
    empty.mutable_game_data()->set_limit_money(1000);
    server->Reply(empty);
    NetMgr::ReloadNow();
    driver->Step(5);
    ASSERT_TRUE(driver->Visible("NetErrorUI"));
    driver->Tap("NetErrorUI/background/confirmButton");
    driver->Step(5);
    ExpectTheIslandOfTheServer();
}

TEST_F(LostConnection, TheGameStandsStillBehindTheNotice)
{
    KillServer();
    driver->Step(20);
    ASSERT_TRUE(driver->Visible("ReConnectUI"));
    double before = Time::GameTime();
    driver->Step(5);
    EXPECT_EQ(Time::GameTime(), before);
    StartServer();
    driver->Tap("ReConnectUI/closeBtn");
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_EQ(TimeScale::Now(), 1);
}

TEST_F(LostConnection, TheClientLeavesAServerThatIsDownAloneForLongerEachTime)
{
    webPage = R"({"control_status":false,"limit_num":"0.0.1","review_num":"99.0.0",)"
              R"("connect_addr":{"addr":["127.0.0.9:7003"]}})";
    listener.reset();
    int attempts = 0;
    NetMgr::OnDisconnected().Add([&] { attempts++; });
    driver->Step(10);
    EXPECT_NEAR(attempts, 8, 3);  // 5 with the longest of the random pauses, 11 with the shortest
}

TEST_F(LostConnection, TheClientComesBackLaterEachTimeWhileTheServerFallsOverAgain)
{
    int falls = 0;
    for (int frame = 0; frame < 300; frame++) {
        if (NetMgr::IsOnline()) {
            listener->HangUp();
            falls++;
        }
        driver->Step(1.0 / 30);
    }
    EXPECT_LE(falls, 10);  // so many with the shortest of the random pauses
    driver->Step(70);
    listener->HangUp();
    driver->Step(1);
    EXPECT_TRUE(NetMgr::IsOnline()) << "a single break needs no pause";
}

TEST_F(LostConnection, APurchaseIsCancelledWhenTheStoresQuestionCloses)
{
    AntiAddictionMgr::Initialize(true, true);
    DesktopNative::Get().asksBeforePaying = true;
    PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(101));
    driver->Step(1);
    ASSERT_TRUE(driver->Visible("ConfirmUI"));
    NetMgr::ReloadNow();
    driver->Step(5);
    ExpectTheIslandOfTheServer();
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
}

TEST_F(LostConnection, AFightAgainstABossIsSettledExactlyOnce)
{
    LineUp lineUp;
    lineUp[0] = std::make_shared<PlunderLineUpData>();
    lineUp[0]->objectdata = TableDataMgr::GetSingleMapObjectData(50610);
    GameProto::Boss_level_data boss;
    boss.set_level(1);
    boss.set_total_hd(1'000'000);
    boss.set_cur_hd(1'000'000);
    WorldWarMgr::InitPlunderChallenge();
    LeagueWarModel::SetBossLevelData(boss, 0);
    LeagueWarModel::StartLeagueBossWar(lineUp);
    driver->Step(2);
    listener->HangUp();
    driver->Step(5);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
    EXPECT_EQ(LeagueWarModel::State(), LeagueWarProgressState::Start)
        << "a short break of the connection ended the fight";
    EXPECT_FALSE(driver->Visible("MainUI"));
    LeagueWarModel::AbnormalDisconnectionInit();
    WorldWarMgr::Recovery();
    driver->Step(2);
    UIMgr::HideUI(UIDef::PlunderUI);
    ExpectTheIslandOfTheServer();

    for (bool beginsAnew : {false, true}) {
        SCOPED_TRACE(beginsAnew ? "the game begins anew" : "the answer is lost");
        size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
        if (beginsAnew) WorldWarMgr::InitPlunderChallenge();  // the fight's screen is open as well
        LeagueWarModel::SetBossLevelData(boss, 0);
        LeagueWarModel::StartLeagueBossWar(lineUp);
        driver->Step(4);
        losesAnswers = !beginsAnew;
        beginsAnew ? NetMgr::ReloadNow() : LeagueWarModel::AbnormalDisconnectionInit();
        driver->Step(0.1);
        listener->HangUp();
        losesAnswers = false;
        driver->Step(10);
        EXPECT_EQ(LeagueWarModel::State(), LeagueWarProgressState::Null);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        EXPECT_TRUE(driver->Visible("MainUI"));
        EXPECT_FALSE(driver->Visible("WorldWar/bossUIBG"));
        ExpectTheIslandOfTheServer();
    }
}
