#include <network.pb.h>

#include "engine/net/Http.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/account/LoginUIModel.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPI.h"
#include "game/proto/Codec.h"
#include "game/purse/ShopWindow.h"
#include "game/storage/LocalCache.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/AskServer.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

using namespace RechargeProto;
using Payment = DesktopNative::Payment;

namespace {

constexpr int32_t welcomeBasket = 100, gems = 101, smallCard = 201;

// A small island, whose player is an adult and has just logged in.
struct Buyer : SmallMap {
    Buyer() : SmallMap({"....", "....", "....", "...."}) { LogIn(); }
    void LogIn()
    {
        LocalCache::Init(PlayerData::UserID());
        AntiAddictionMgr::Initialize(true, true);
        GameProto::Login_data saved = GameAtTheServer(server);
        ShopUIModel::LoadGameDataFromServer(saved.game_data().shop_data());
        PlayerData::SetCurrentGem(int32_t(saved.essential_data().diamond()));
    }
    void Buy(int32_t id)
    {
        PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(id));
        Step(0.5);
    }
    void RestoreAsAtLogin()
    {
        PurchaseMgr::BeginRestore(false);
        ZendraGameCallNative::RestorePurchase();
        Step(0.5);
    }
};

}  // namespace

TEST(Purchase, BringsTheGoodsHereAndAtTheServer)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    size_t offers = ShopUIModel::PaidGoodsList().size();
    game.Buy(welcomeBasket);
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI));
    EXPECT_EQ(PlayerData::CurrentGem(), before + 120);
    EXPECT_EQ(PlayerData::VipLevel(), 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(ShopUIModel::PaidGoodsList().size(), offers - 1) << "the offer is still there after its only sale";

    GameProto::Login_data saved = GameAtTheServer(game.server);
    EXPECT_EQ(saved.essential_data().diamond(), uint64_t(before + 120));
    EXPECT_EQ(saved.player_data().vip_level(), 1u);
    EXPECT_EQ(saved.game_data().camp_data().floating_size(), 1);

    game.Buy(welcomeBasket);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 120) << "the offer was sold twice";
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
}

TEST(Purchase, TheFirstOneOpensLand)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    MapMgr::OpenBaseCamp();
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    Point inside(TableDataMgr::GetSingleMapUnlockData(501)->area[0],
                 TableDataMgr::GetSingleMapUnlockData(501)->area[1]);
    ASSERT_EQ(MapMgr::GetMapGridData(inside)->Status(), MapGridState::Locked);
    AntiAddictionMgr::Initialize(true, true);
    PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(1));  // a purchase that unlocks land
    game.Step(30);
    EXPECT_EQ(LandThatDiffersAtTheServer(game.server), "");
    EXPECT_EQ(PlayerData::VipScore(), int32_t(GameAtTheServer(game.server).player_data().vip_score()));
    EXPECT_EQ(PlayerData::VipLevel(), int32_t(GameAtTheServer(game.server).player_data().vip_level()));
    EXPECT_NE(MapMgr::GetMapGridData(inside)->Status(), MapGridState::Locked);
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");
}

TEST(Purchase, AMonthCardBringsItsGemsByLetterEachDay)
{
    Buyer game;
    int64_t now = 1'800'000'000'000;
    game.server.Now = [&] { return now; };
    NetAPI::RequestTimeStamp([] {});
    game.Step(0.1);
    now += 2000;  // the client's clock is always a little behind
    int32_t before = PlayerData::CurrentGem();
    game.Buy(smallCard);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 25);
    EXPECT_EQ(MailModel::MailDataList().size(), 2u)
        << "there are other letters than the welcome and that of the first day";
    MailModel::DeleteMailData();
    MailModel::RequestMailList();
    game.Step(0.1);
    EXPECT_EQ(MailModel::MonthCardDaysLeft(smallCard), 29) << "the card was forgotten with its letter";

    now -= 7 * 3600'000;  // on the other days the player comes at an earlier hour
    for (int day = 1; day <= 2; day++) {
        now += 86400'000;
        MailModel::RequestMailList();
        game.Step(0.1);
        MailModel::RequestServerRecieveAllMail();
        game.Step(0.1);
        // The first letter, which welcomes the player, holds 10 of these gems.
        EXPECT_EQ(PlayerData::CurrentGem(), before + 35 + day * 25) << "day " << day;
    }
    now += int64_t(86400'000) * 60;
    NetAPI::RequestTimeStamp([] {});
    MailModel::RequestMailList();
    game.Step(0.1);
    game.Show("MailUI");
    EXPECT_EQ(game.Text("MailUI/expireDateText").find('-'), std::string::npos)
        << "a letter whose gems still wait says: " << game.Text("MailUI/expireDateText");
    MailModel::RequestServerRecieveAllMail();
    game.Step(0.1);
    // The newcomer's piggy bank holds another 120 gems.
    EXPECT_EQ(PlayerData::CurrentGem(), before + 130 + 30 * 25) << "the gems of some days are missing";
    UIMgr::HideUI("MailUI");
    MailModel::RequestMailList();
    game.Step(0.1);
    for (const MailData& letter : MailModel::MailDataList())
        EXPECT_EQ(letter.sendTime, now / 1000)
            << "a letter that has just been taken stays for 15 days, but says another number";
}

TEST(Purchase, ArrivesOnceWhereverItWasInterrupted)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    // Paid, but the receipt does not get through before the program ends.
    DesktopNative::Get().payment = Payment::NotVerified;
    game.Buy(gems);
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
    EXPECT_EQ(PlayerData::CurrentGem(), before);
    game.Restart();
    game.Build();
    game.LogIn();
    game.RestoreAsAtLogin();
    EXPECT_EQ(PlayerData::CurrentGem(), before + 60);
    game.RestoreAsAtLogin();
    EXPECT_EQ(PlayerData::CurrentGem(), before + 60);

    // The server delivers the gems, but the program ends before it has received the answer.
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        return engine::HttpAnswer{200, game.server.TakeReceipt(request.body), ""};
    });
    game.Buy(gems);
    game.Restart();
    game.Build();
    game.LogIn();
    EXPECT_EQ(PlayerData::CurrentGem(), before + 120) << "the gems did not come with the login";
    game.RestoreAsAtLogin();
    EXPECT_EQ(PlayerData::CurrentGem(), before + 120);
}

TEST(Purchase, AFalseReceiptLeavesTheTicketValid)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        auto verification = *Codec::Parse<Web_verification_request>(request.body);
        verification.set_receipt("false");
        game.server.TakeReceipt(Codec::Encode(verification));
        return engine::HttpAnswer{200, game.server.TakeReceipt(request.body), ""};
    });
    game.Buy(gems);
    EXPECT_EQ(GameAtTheServer(game.server).essential_data().diamond(), uint64_t(before + 60));
}

TEST(Purchase, IsDeliveredAndPaidOnceWhenTheWebServerWasAway)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    bool isAway = true;
    std::set<std::string> receipts;
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        receipts.insert(request.body);
        return isAway ? engine::HttpAnswer{.error = "no way"}
                      : engine::HttpAnswer{200, game.server.TakeReceipt(request.body), ""};
    });
    game.Buy(gems);
    game.Buy(gems);
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
    isAway = false;
    game.Step(40);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 60);
    EXPECT_EQ(receipts.size(), 1u);
    game.Buy(gems);
    game.Step(5);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 120);
}

TEST(Purchase, CanBeRepeatedAfterALostAnswerOfTheWebServer)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        game.server.TakeReceipt(request.body);
        return std::optional<engine::HttpAnswer>();
    });
    for (int time = 1; time <= 2; time++) {
        game.Buy(gems);
        MailModel::RequestMailList();  // the goods arrive with the answer to this request
        game.Step(0.5);
        ZendraNativeCallGame::Call("SendVerifyDataToServerFailed", "");
        EXPECT_EQ(PlayerData::CurrentGem(), before + time * 60);
    }
}

TEST(Purchase, PlayersCanRestoreWhatTheyPaidBeforeARestart)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    DesktopNative::Get().payment = Payment::NotVerified;
    game.Buy(gems);
    game.Restart();
    game.Build();
    game.LogIn();
    game.Show("SettingUI");
    game.Picture("SettingUI_restore");
    game.Tap("SettingUI/restoreButton");
    Restore_ticket_response undecided;
    undecided.set_status(RESTORE_TICKET_STATUS_SUCCESS);
    undecided.set_ticket_status(TICKET_STATUS_RE_VERIFICATION);
    game.server.Reply(undecided);
    game.Tap("RestorePurchaseUI/restoreButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::RestorePurchaseUI)) << "the player reads that his purchase is restored";
    game.Tap("RestorePurchaseUI/restoreButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 60);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::RestorePurchaseUI));
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
}

TEST(Purchase, AForgedOrMisusedReceiptBringsNothing)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        auto verification = *Codec::Parse<Web_verification_request>(request.body);
        verification.set_receipt(DesktopNative::Receipt("", "gems_6"));
        return engine::HttpAnswer{200, game.server.TakeReceipt(Codec::Encode(verification)), ""};
    });
    game.Buy(gems);
    game.RestoreAsAtLogin();
    EXPECT_EQ(PlayerData::CurrentGem(), before);
    EXPECT_EQ(GameAtTheServer(game.server).essential_data().diamond(), uint64_t(before));
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
}

TEST(Purchase, EndsWhereverItFails)
{
    Buyer game;
    int32_t before = PlayerData::CurrentGem();
    DesktopNative::Get().payment = Payment::Cancelled;
    game.Buy(gems);
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());

    DesktopNative::Get().payment = Payment::Paid;
    for (auto status : {CREATE_TICKET_STATUS_NIL, CREATE_TICKET_STATUS_LIMIT_COUNT, CREATE_TICKET_STATUS_TIME_OUT}) {
        Create_ticket_response refused;
        refused.set_status(status);
        game.server.Reply(refused);
        game.Buy(gems);
        EXPECT_TRUE(PurchaseMgr::CanStartPurchase()) << status;
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI)) << status;
    }
    EXPECT_EQ(PlayerData::CurrentGem(), before);
}

TEST(Purchase, SellsNothingToASecondTapOnTheOffer)
{
    Buyer game;
    DesktopNative::Get().asksBeforePaying = true;
    const int32_t before = PlayerData::CurrentGem();
    game.Buy(gems);
    game.driver->Tap("ConfirmUI/yesButton");
    game.Step(1);
    EXPECT_EQ(PlayerData::CurrentGem(), before) << "the question had only just opened";
    game.Picture("PurchaseQuestion");
    game.driver->Tap("ConfirmUI/yesButton");
    game.Step(1);
    EXPECT_GT(PlayerData::CurrentGem(), before);
}

TEST(Purchase, MinorsPayNoMoreThanTheyMay)
{
    Buyer game;
    AccountData& account = LoginUIModel::UserAccount();
    account.Birthday = std::to_string(AntiAddictionMgr::GetBeiJingDateTime().year - 12) + "0101";
    AntiAddictionMgr::Initialize(true, false);
    struct {
        int32_t month, id;
        bool allowed;
    } cases[] = {{0, 102, true}, {182, 102, false}, {181, 102, true}, {0, 104, false}};
    for (auto [month, id, allowed] : cases) {
        account.MothlyRecharge = month;
        PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(id));
        EXPECT_EQ(PurchaseMgr::IsPurchasing(), allowed) << month << " and " << id;
        game.Step(0.5);
    }
}

TEST(Purchase, TheLogContainsNoReceipt)
{
    Buyer game;
    std::string receipt;
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        receipt = Codec::Parse<Web_verification_request>(request.body)->receipt();
        return engine::HttpAnswer{200, game.server.TakeReceipt(request.body), ""};
    });
    game.Buy(gems);
    ASSERT_FALSE(receipt.empty());
    EXPECT_FALSE(TestLog::Contains(receipt));
    EXPECT_FALSE(TestLog::Contains("icketMessage"));
}

TEST(Purchase, StoresBringTheirReceiptsToTheWebServer)
{
    std::string taken;
    auto web = conversations::Web(0, "", [&](std::string_view page, std::string_view receipt) {
        taken = Format("{0} {1}", page, receipt);
        return "seen";
    });
    EXPECT_EQ(web("POST /receipt HTTP/1.1\r\nContent-Length: 4\r\n\r\nab"), "")
        << "answered before the whole receipt had arrived";
    EXPECT_TRUE(web("cd").ends_with("\r\n\r\nseen"));
    EXPECT_EQ(taken, "/receipt abcd");
}

TEST(Purchase, Pictures)
{
    Buyer game;
    ShopWindow::Open(ShopTag::PaidGoodsShop);
    game.Step(2);
    game.Picture("Shop_gems");
    game.Tap("ShopUI/closeButton");
    game.Show("RestorePurchaseUI");
    game.Picture("RestorePurchaseUI");
    game.Tap("RestorePurchaseUI/restoreButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::RestorePurchaseUI)) << "the panel stayed open with nothing to restore";
    EXPECT_TRUE(PurchaseMgr::CanStartPurchase());
}
