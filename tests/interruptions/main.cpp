// A client that only adds loot balls to its island, one after another, and prints the number of each. InterruptionsTest
// starts and kills it: interrupted-client PORT FOLDER CHANGES
#include <network.pb.h>
#include <unistd.h>

#include "engine/assets/Files.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/proto/Codec.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using engine::Files;

namespace {

Login_response Account()
{
    return Codec::Parse<Login_response>(Files::Read(Files::Persistent("account")).value_or("")).value();
}

template <class Done>
void FramesUntil(Done done)
{
    while (!done()) {
        engine::Time::BeginMeasuredFrame();
        engine::ActionQueue::Engine().Drain();
        NetMgr::Update();
        if (NetMgr::GetClientState() == engine::SocketState::Closed) _exit(EXIT_FAILURE);
        usleep(100);
    }
}

template <class Reply>
Reply Ask(int32_t cmd, const google::protobuf::Message* request = nullptr)
{
    std::optional<Reply> answer;
    NetMgr::Send(cmd, request, [&](int32_t, const google::protobuf::Message* reply, bool) {
        answer = *static_cast<const Reply*>(reply);
    });
    FramesUntil([&] { return answer.has_value(); });
    return *answer;
}

void Login()
{
    Login_response account = Account();
    Login_event event;
    event.set_account(account.account());
    event.set_password(account.password());
    account = Ask<Login_response>(account.user_id() ? eCTS_LOGIN_LOGIN : eCTS_LOGIN_GUEST_REGISTER, &event);
    Files::Write(Files::Persistent("account"), Codec::Encode(account));
    auto index = Ask<Login_data>(eCTS_GAMESER_GET_SAVE_INDEX).data_save_index();
    NetMgr::InitCache(int32_t(account.user_id()), int32_t(index));
    FramesUntil(NetMgr::IsAllCachedDataSended);
}

}  // namespace

int main(int, char** arguments)
{
    engine::Game game;
    engine::Log::SetConsole(false);
    Files::SetFolders({arguments[2], "", ""});
    NetMgr::Init();
    NetMgr::StartConnect("127.0.0.1", *engine::text::ToInt(arguments[1]));
    FramesUntil([] { return NetMgr::GetClientState() == engine::SocketState::Connected; });
    Login();

    auto balls = Ask<Login_data>(eCTS_GAMESER_GET_GAME_INFO).game_data().camp_data().floating();
    uint32_t last = 0;
    for (const Map_object_data& ball : balls) {
        // Each change must be there exactly once, and in its order.
        if (ball.id() != ++last) return printf("ball %u stands in place %u\n", ball.id(), last), EXIT_FAILURE;
    }
    printf("found %u\n", last);
    fflush(stdout);
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
    for (int changes = *engine::text::ToInt(arguments[3]); changes > 0; --changes) {
        Update_floating_event event;
        event.mutable_floating_object()->set_id(++last);
        NetMgr::CacheSend(eCTS_GAMESER_UPDATE_FLOATING, &event);
        if (NetMgr::StatusWhenDisconnected() != DisconnectStatus::NormalPlayGaming) return EXIT_FAILURE;
        printf("%u\n", last);
        fflush(stdout);
        if (changes % 3 == 0) FramesUntil([once = false]() mutable { return std::exchange(once, true); });
    }
    return EXIT_SUCCESS;
}
