#include "game/net/NetMgr.h"

#include <network.pb.h>

#include "engine/assets/Files.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/AllianceDamageRankingModel.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/proto/Codec.h"
#include "server/Conversations.h"
#include "tests/TestLog.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using engine::SocketState;
using google::protobuf::Message;

namespace {

// A client with its server, both in one thread, up to the point where the client would load the game.
class NetMgrTest : public testing::Test {
protected:
    NetMgrTest()
    {
        engine::Socket::UseMemory();
        engine::Files::SetFolders({folder.Path(), "", folder.Path("temporary")});
        Serve();
        NetMgr::Init();
    }
    ~NetMgrTest() override { engine::SocketBase::DropAll(); }

    void Serve()
    {
        listener.reset();
        server = std::make_unique<GameServer>(folder.Path("server.db"));
        listener = std::make_unique<Listener>(0, [this] { return conversations::Play(*server); });
    }

    void Frame(double seconds = 1.0 / 30)
    {
        engine::Time::BeginFrame(seconds);
        engine::ActionQueue::Engine().Drain();
        NetMgr::Update();
        NetMgr::Update();
    }
    void Frames(int count)
    {
        while (count-- > 0) Frame();
    }

    void Connect()
    {
        NetMgr::StartConnect("127.0.0.1", listener->Port());
        Frames(2);
    }
    // Connects and logs in, the first time as a new guest. Then asks the server for the last report that it has
    // applied.
    void Login()
    {
        Connect();
        Login_event event;
        event.set_account(account.account());
        event.set_password(account.password());
        NetMgr::Send(
            account.user_id() ? eCTS_LOGIN_LOGIN : eCTS_LOGIN_GUEST_REGISTER, &event,
            [this](int32_t, const Message* reply, bool) { account = *static_cast<const Login_response*>(reply); });
        Frames(3);
        NetMgr::Send(eCTS_GAMESER_GET_SAVE_INDEX, nullptr, [this](int32_t, const Message* reply, bool) {
            int32_t index = int32_t(static_cast<const Login_data*>(reply)->data_save_index());
            NetMgr::InitCache(int32_t(account.user_id()), index);
        });
        Frames(3);
    }

    static void Gain(int diamonds)
    {
        Update_material_event event;
        event.add_list()->set_data_type(MATERIAL_DIAMOND);
        event.mutable_list(0)->set_count(diamonds);
        NetMgr::CacheSend(eCTS_GAMESER_UPDATE_MATERIAL, &event);
    }
    int64_t Diamonds()
    {
        int64_t diamonds = -1;
        NetMgr::Send(eCTS_GAMESER_GET_GAME_INFO, nullptr, [&](int32_t, const Message* reply, bool) {
            diamonds = int64_t(static_cast<const Login_data*>(reply)->essential_data().diamond());
        });
        Frames(5);
        return diamonds;
    }
    size_t KeptFiles() const
    {
        return engine::Files::List(folder.Path("Cache/" + std::to_string(account.user_id()))).size();
    }

    engine::ScratchFolder folder;
    engine::Game game;
    std::unique_ptr<GameServer> server;
    std::unique_ptr<Listener> listener;
    Login_response account;
};

Game_common_response Status(Game_common_status status)
{
    Game_common_response response;
    response.set_status(status);
    return response;
}

}  // namespace

TEST_F(NetMgrTest, EachUpdateHandsOnOneAnswer)
{
    EXPECT_EQ(NetMgr::Send(eCTS_GAMESER_GET_GAME_INFO), -1);
    int connected = 0;
    NetMgr::Event_CompleteConnect().Add([&] { connected++; });
    Connect();
    EXPECT_EQ(connected, 1);

    std::string answers;
    auto note = [&](int32_t msgID, const Message* reply, bool isSucceed) {
        const std::string name(reply ? reply->GetDescriptor()->name() : "none");
        answers += std::to_string(msgID) + name + (isSucceed ? "+ " : "- ");
    };
    server->Now = [] { return 1700000000000; };
    EXPECT_EQ(NetMgr::Send(eCTS_ACCESS_GET_TIME, nullptr, note), 1);
    EXPECT_EQ(NetMgr::Send(eCTS_LOGIN_GUEST_REGISTER, nullptr, note), 3);
    EXPECT_TRUE(NetMgr::IsWaitingFor(3));
    engine::ActionQueue::Engine().Drain();
    EXPECT_EQ(TimerMgr::GetMillisecond(), 1700000000000);
    EXPECT_EQ(answers, "");
    NetMgr::Update();
    EXPECT_EQ(answers, "1none+ ");
    NetMgr::Update();  // the rest of the first frame
    NetMgr::Update();
    EXPECT_EQ(answers, "1none+ 3Login_response+ ");
    EXPECT_FALSE(NetMgr::IsWaitingFor(3));
}

TEST_F(NetMgrTest, ARequestIsSentOnlyOnceAtATime)
{
    Request request;
    engine::Owner owner;
    int answers = 0, losses = 0;
    auto ask = [&] {
        auto answered = [&](const Login_data&, Outcome outcome) { (outcome == Outcome::Lost ? losses : answers)++; };
        return request.Send(&owner, eCTS_GAMESER_GET_GAME_INFO, nullptr, answered);
    };
    // Without a connection, or without a login, the request ends as lost. Its callback runs only after Send has
    // returned.
    for (bool isConnected : {false, true}) {
        if (isConnected) Connect();
        EXPECT_TRUE(ask());
        EXPECT_FALSE(ask());
        EXPECT_EQ(losses, 0);
        Frames(2);
        EXPECT_EQ(std::exchange(losses, 0), 1) << isConnected;
    }
    Login();
    EXPECT_TRUE(ask());
    EXPECT_FALSE(ask());
    engine::ActionQueue::Engine().Drain();
    EXPECT_FALSE(ask());  // the answer has arrived, but its callback has not run yet
    Frames(2);
    EXPECT_EQ(answers, 1);

    // When the connection breaks, the request ends as lost. When its owner is gone, the callback no longer runs.
    EXPECT_TRUE(ask());
    listener->HangUp();
    NetMgr::CloseConnect("test");
    Login();
    EXPECT_EQ(losses, 1);
    EXPECT_FALSE(NetMgr::NeedsReload());
    EXPECT_TRUE(ask());
    owner.CancelAll();
    Frames(3);
    EXPECT_EQ(answers, 1);

    // An answer of the wrong type counts as lost too. After a lost purchase the client no longer trusts its purse.
    Request purchase{ReloadIfLost::Yes};
    purchase.Send(&owner, eCTS_GAMESER_GET_GAME_INFO, nullptr,
                  [&](const Login_response&, Outcome outcome) { losses += outcome == Outcome::Lost; });
    Frames(3);
    EXPECT_EQ(losses, 2);
    EXPECT_TRUE(NetMgr::NeedsReload());
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed);
}

TEST_F(NetMgrTest, ARankingIgnoresAnAnswerOfAnotherKind)
{
    Login();
    server->Heard = [&](const MsgData& request) {
        MsgData other{eSTC_GAMESER_NOTIFY_UNLOCK_FIRST_ADVANCE_AREA, request.flow, {}};
        listener->SendToAll(conversations::Frame(other));
    };
    AllianceDamageRankingModel::RequestPlayerDamageRankData(1);
    AllianceDamageRankingModel::RequestAllianceDamageRankData();
    Frames(3);
    EXPECT_TRUE(AllianceDamageRankingModel::AlliaceDamageRankList().empty());
}

TEST_F(NetMgrTest, PushesReachTheirRegisteredCallback)
{
    Connect();
    int pushes = 0;
    NetMgr::RegisterServerPushMessage(eSTC_GAMESER_COST_DIAMOND_TOTAL, [&](int32_t msgID, const Message* push, bool) {
        EXPECT_EQ(msgID, 0);
        EXPECT_EQ(static_cast<const Response_cost_diamond_total*>(push)->total(), 7u);
        pushes++;
    });
    Response_cost_diamond_total push;
    push.set_total(7);
    listener->SendToAll(conversations::Frame({eSTC_GAMESER_COST_DIAMOND_TOTAL, 0, Codec::Encode(push)}));
    Frame();
    EXPECT_EQ(pushes, 1);
    for (std::optional<std::string> damaged : {std::optional<std::string>(), std::optional<std::string>("\xFF")}) {
        listener->SendToAll(conversations::Frame({eSTC_GAMESER_COST_DIAMOND_TOTAL, 0, damaged}));
        Frames(2);
    }
    EXPECT_EQ(pushes, 1);
}

TEST_F(NetMgrTest, WritesNoLogWhileTheLogIsOff)
{
    Login();
    Debug::SetEnabled(false);
    size_t lines = TestLog::Lines().size();
    Gain(1);
    Frames(3);
    EXPECT_EQ(TestLog::Lines().size(), lines);
}

TEST_F(NetMgrTest, EndsASilentConnection)
{
    Connect();
    int lost = 0;
    NetMgr::OnDisconnected().Add([&] { lost++; });
    // As long as the server answers, nothing happens.
    for (int i = 0; i < 20; ++i) Frame(8);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
    // Without ActionQueue::Drain no answer reaches NetMgr, so it soon gives the connection up.
    int updates = 0;
    for (; NetMgr::GetClientState() == SocketState::Connected && updates < 100; ++updates) {
        engine::Time::BeginFrame(10);
        NetMgr::Update();
    }
    EXPECT_LE(updates, 9);
    EXPECT_GE(updates, 6);
    Frame();
    EXPECT_EQ(lost, 1);
}

TEST_F(NetMgrTest, DoesNotAnnounceAConnectionThatHasEndedMeanwhile)
{
    int connected = 0;
    NetMgr::Event_CompleteConnect().Add([&] { connected++; });
    NetMgr::StartConnect("127.0.0.1", listener->Port());
    NetMgr::CloseConnect("test");
    Frames(2);
    EXPECT_EQ(connected, 0);
}

TEST_F(NetMgrTest, ARejectedChangeEndsTheConnectionAsARollback)
{
    Login();
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
    server->Reply(Status(GAME_COMMON_STATUS_LESS_DIAMOND));
    Gain(5);
    Frames(2);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed);
    EXPECT_EQ(NetMgr::StatusWhenDisconnected(), DisconnectStatus::Rollback);
    EXPECT_EQ(NetAPI::ErrorText(), "LessDiamond");
}

TEST_F(NetMgrTest, ReportsArriveExactlyOnceAfterABreak)
{
    Login();
    int64_t before = Diamonds();
    int allSent = 0;
    NetMgr::Event_AllCacheDataSended().Add([&] { allSent++; });
    EXPECT_TRUE(NetMgr::IsAllCachedDataSended());

    Gain(1);
    EXPECT_EQ(KeptFiles(), 1u);
    Frames(2);
    EXPECT_EQ(KeptFiles(), 0u);

    // The server accepts the next change, but its answer is lost. Two more changes never reach the server.
    Gain(10);
    engine::ActionQueue::Engine().Drain();
    listener->HangUp();
    Gain(100);
    Gain(1000);
    Frames(2);
    Serve();
    Login();
    Frames(5);
    EXPECT_EQ(allSent, 1);
    EXPECT_EQ(KeptFiles(), 0u);
    EXPECT_EQ(Diamonds(), before + 1111);

    // A change in the same frame as the break is still sent later. Changes of later frames are lost, so the client has
    // to load the game anew.
    NetMgr::CloseConnect("test");
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
    Gain(1);
    EXPECT_FALSE(NetMgr::NeedsReload());
    Frame();
    Gain(10);
    EXPECT_EQ(NetMgr::StatusWhenDisconnected(), DisconnectStatus::SocketClosedWhenSending);
    EXPECT_TRUE(NetMgr::NeedsReload());
    Login();
    Frames(5);
    EXPECT_EQ(Diamonds(), before + 1112);
}

TEST_F(NetMgrTest, ReportsThatAreSentAgainHaveNumbersWithoutGaps)
{
    Login();
    Gain(1);
    Frames(2);
    listener->HangUp();
    for (int i = 0; i < 3; ++i) Gain(1);
    std::string kept = folder.Path("Cache/" + std::to_string(account.user_id()));
    engine::Files::Delete(kept + "/" + engine::Files::List(kept).front());
    Frames(2);
    NetMgr::InitCache(int32_t(account.user_id()), 2);
    EXPECT_EQ(engine::Files::List(kept), (std::vector<std::string>{"Sended_00000004.dat", "Sended_00000006.dat"}));
}

TEST_F(NetMgrTest, NewReportsWaitBehindThoseSentAgain)
{
    Login();
    int64_t before = Diamonds();
    listener->HangUp();
    for (int i = 0; i < 10; ++i) Gain(1);
    Frames(2);
    Login();
    int64_t loaded = 0;
    auto load = [&](int32_t, const Message* reply, bool) {
        loaded = int64_t(static_cast<const Login_data*>(reply)->essential_data().diamond());
    };
    NetMgr::Event_AllCacheDataSended().Add([&] { NetMgr::Send(eCTS_GAMESER_GET_GAME_INFO, nullptr, load); });
    for (int i = 0; i < 10; ++i) Gain(1);  // some of the first ten reports still wait to be sent
    EXPECT_GT(KeptFiles(), 1u);
    Frames(20);
    EXPECT_EQ(KeptFiles(), 0u);
    EXPECT_EQ(loaded, before + 20) << "the game was loaded before the server had all changes";
}
