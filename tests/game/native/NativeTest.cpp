#include "engine/net/SocketServer.h"
#include "game/boot/GameMgr.h"
#include "game/core/PlayerData.h"
#include "game/native/DesktopNative.h"
#include "game/native/PushTokenClient.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using Payment = DesktopNative::Payment;

namespace {

// Collects the answers of the store, each with its text. Take returns those since the last call.
struct StoreAnswers : engine::Owner {
    std::string heard;

    StoreAnswers()
    {
        for (const char* method : {"CheckUnFinishedTickets", "HasZeroUnFinishedPurchase",
                                   "SendVerifyDataToServerSucceed", "SendVerifyDataToServerFailed", "PurchaseFailed"}) {
            ZendraNativeCallGame::On(method).Add(
                this, [this, method](const std::string& text) { heard += std::string(method) + "(" + text + ")"; });
        }
    }
    std::string Take() { return std::exchange(heard, {}); }
};

}  // namespace

TEST(Native, EveryPaymentEndsOnceAndItsTicketStaysUntilTheServerIsDone)
{
    TestGame game;
    {
        StoreAnswers store;
        struct {
            Payment payment;
            const char* ticket;
            const char* answer;
        } cases[] = {{Payment::Paid, "11", "SendVerifyDataToServerFailed(2)"},  // the server does not know this ticket
                     {Payment::NotVerified, "12", "SendVerifyDataToServerFailed(0)"},
                     {Payment::Cancelled, "13", "PurchaseFailed(1)"}};
        for (auto [payment, ticket, answer] : cases) {
            DesktopNative::Get().payment = payment;
            ZendraGameCallNative::Purchase(ticket, "gems", "");
            EXPECT_EQ(store.Take(), "") << "the store answered inside the call";
            game.Step(0.1);
            EXPECT_EQ(store.Take(), answer);
        }
    }
    game.Restart();
    StoreAnswers store;
    ZendraGameCallNative::RestorePurchase();
    game.Step(0.1);
    EXPECT_EQ(store.Take(), "CheckUnFinishedTickets(11,12)");
    ZendraGameCallNative::DeleteTicket("11");
    ZendraGameCallNative::DeleteTicket("12");
    ZendraGameCallNative::RestorePurchase();
    game.Step(0.1);
    EXPECT_EQ(store.Take(), "HasZeroUnFinishedPurchase()");
}

TEST(Native, AfterAFailedSignInThePlayerCanTryAgain)
{
    TestGame game;
    int failed = 0;
    ZendraNativeCallGame::Event_ThirdpartyFailed().Add([&] { failed++; });
    for (const char* answer : {"", "no JSON", "[]", R"({"url":"", "name":"A"})", R"({"id":""})", R"({"id":7})"}) {
        DesktopNative::Get().signsIn = answer;
        failed = 0;
        ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::Bind, {});
        EXPECT_TRUE(GameMgr::IsBindingThirdpartyAccount());
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::LinkServerUI));
        game.Step(0.1);
        EXPECT_EQ(failed, 1) << answer;
        EXPECT_FALSE(GameMgr::IsBindingThirdpartyAccount());
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI));
    }
}

TEST(Native, APushTokenIsSentOnceAndItsAnswerMayComeInPieces)
{
    TestGame game;
    DesktopNative::Get().pushToken = "here";
    std::string asked;
    int calls = 0;
    engine::SocketServer server;
    server.ConnectionRequested.Add([&](engine::SocketServer& self, auto caller) {
        calls++;
        self.Accept(caller);
    });
    server.DataArrived.Add([&](engine::SocketBase& self, const std::string& bytes) {
        asked += bytes;
        self.Send(R"({"fl)");
        self.Send(R"(ag":true})");
    });
    server.Listen(0, "127.0.0.1");
    GameServers::Get().PushTokenServerHost = "push.example";
    GameServers::Get().PushTokenServerPort = server.LocalPort();
    for (int logins = 0; logins < 2; logins++) {
        PushTokenClient::SendNewToken();
        game.Step(0.5);
    }
    EXPECT_EQ(calls, 1);
    EXPECT_NE(asked.find(R"("token":"here")"), std::string::npos) << asked;
    std::string user = std::to_string(PlayerData::UserID());
    EXPECT_TRUE(PlayerProfile::LoadBoolValue("SendPushTokenStatus_" + user));
    EXPECT_EQ(PlayerProfile::LoadStringValue("PushToken_" + user), "here");
    engine::SocketBase::DropAll();
}

TEST(Native, APushTokenIsSentAgainIfItsAnswerWasLost)
{
    TestGame game;
    PlayerProfile::SaveSendPushTokenStatus(true);  // the server has taken an earlier token
    DesktopNative::Get().pushToken = "new";
    GameServers::Get().PushTokenServerHost = "push.example";
    int calls = 0, closed = 0;
    for (int logins = 0; logins < 2; logins++) {
        engine::SocketServer server;
        server.ConnectionRequested.Add([&](engine::SocketServer& self, auto caller) {
            calls++;
            self.Accept(caller);
        });
        server.DataArrived.Add([](engine::SocketBase& self, const std::string&) { self.Send("{}"); });  // no "flag"
        server.Disconnected.Add([&](engine::SocketBase&, const std::string&) { closed++; });
        server.Listen(0, "127.0.0.1");
        GameServers::Get().PushTokenServerPort = server.LocalPort();
        PushTokenClient::SendNewToken();
        game.Step(0.5);
        EXPECT_EQ(closed, 0) << "the client closed the connection before it had its answer";
        engine::SocketBase::DropAll();
    }
    EXPECT_EQ(calls, 2);
}
