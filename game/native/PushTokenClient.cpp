#include "game/native/PushTokenClient.h"

#include <token.pb.h>

#include "engine/assets/Json.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/net/SocketClient.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/PlayerData.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/proto/Codec.h"
#include "game/storage/PlayerProfile.h"

using engine::Format;
using engine::SocketBase;

namespace {

constexpr size_t longestReply = 4096;

struct State {
    engine::SocketClient tokenClient;
    bool isListening = false;
    std::string reply;  // the bytes received so far
};
engine::PerGame<State, engine::Ends::First> S;

void LogStep(std::string_view text) { Debug::Log("", "PushToken", text); }

void TokenClient_Connected()
{
    LogStep("连接推送Token服务器成功");
    std::string token = ZendraGameCallNative::GetPushToken();
    GameToken::Push_token_request request;
    request.set_userid(uint32_t(PlayerData::UserID()));
    request.set_platform(GameToken::PUSH_PLATFORM_GOOGLE);
    request.set_token(token);
    request.set_system(ZendraGameCallNative::GetDeviceInfo());
    request.set_country(ZendraGameCallNative::GetCountryShortName());
    request.set_packagename(GameConfig::Get().PackageName);
    PlayerProfile::SavePushToken(token);
    PlayerProfile::SaveSendPushTokenStatus(false);  // false until the server has accepted this token
    LogStep("发送Token数据");  // the token itself is secret: it allows sending messages to the player
    S().tokenClient.Send(Codec::ToJson(request, Codec::Json::Plain));
}

void TokenClient_DataArrived(const std::string& bytes)
{
    State& s = S();
    s.reply += bytes;
    std::optional<engine::Json> reply = engine::Json::TryParse(s.reply);
    const engine::Json* flag = reply ? reply->Find("flag") : nullptr;
    if (!flag && s.reply.size() <= longestReply) return LogStep("接收回复数据不完整");
    bool isStored = flag && flag->As<bool>();
    LogStep(Format("发送Token服务端回复：{0}", isStored ? "成功" : "失败"));
    s.tokenClient.Close("发送完Token正常关闭");
    PlayerProfile::SaveSendPushTokenStatus(isStored);
}

// The socket raises its events on a thread of its own, while the game's state belongs to the main thread.
void Listen(engine::SocketClient& client)
{
    auto poster = engine::ActionQueue::Engine().MakePoster();
    client.Connected.Add([poster](SocketBase&, const engine::EndPoint&) { poster.Post(TokenClient_Connected); });
    client.DataArrived.Add(
        [poster](SocketBase&, const std::string& bytes) { poster.Post([bytes] { TokenClient_DataArrived(bytes); }); });
    client.Disconnected.Add(
        [](SocketBase&, const std::string& reason) { LogStep("TokenClient_Disconnected: " + reason); });
    client.StateChanged.Add([](SocketBase&, engine::SocketState state) {
        LogStep(Format("TokenClient_StateChanged：{0}", engine::NameOf(state)));
    });
    client.ErrorReceived.Add([](SocketBase&, const std::string& operation, const std::string& error) {
        LogStep(Format("TokenClient_ErrorReceived: {0} Exception: {1}", operation, error));
    });
}

}  // namespace

void PushTokenClient::SendNewToken()
{
    const std::string token = ZendraGameCallNative::GetPushToken();
    bool isKnown = PlayerProfile::LoadSendPushTokenStatus() && PlayerProfile::LoadPushToken() == token;
    if (!token.empty() && !isKnown && !GameServers::Get().PushTokenServerHost.empty()) StartSendToken();
}

void PushTokenClient::StartSendToken()
{
    const std::string& host = GameServers::Get().PushTokenServerHost;
    int32_t port = GameServers::Get().PushTokenServerPort;
    LogStep("开始连接推送Token服务器");
    engine::FindAddresses(host, [host, port](const std::vector<std::string>& addresses) {
        if (addresses.empty()) {
            Debug::Log("", "NetMgr", Format("域名{0}解析出错", host));
            return NetErrorUICtrl::ShowError("Network Error", "Can't resolve host:" + host);
        }
        State& s = S();
        if (!std::exchange(s.isListening, true)) Listen(s.tokenClient);
        s.reply.clear();
        s.tokenClient.ConnectInBackground(addresses, uint16_t(port));
    });
}
