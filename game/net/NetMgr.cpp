#include "game/net/NetMgr.h"

#include <network.pb.h>

#include <atomic>

#include "engine/assets/Files.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/net/SocketClient.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/ReConnectUI.h"
#include "game/net/SentMessages.h"
#include "game/proto/Codec.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Format;
using engine::SocketBase;
using engine::SocketState;
using Received = std::vector<ReceivedMessage>;

namespace {

// Seconds between heartbeats; really 15, because Update() runs twice per frame and counts the frame's time each time.
constexpr float HEARTBEAT_DELTA = 30;
constexpr int32_t HEARTBEAT_TIMEOUT_MAX_COUNT = 2;
constexpr size_t MAX_MESSAGE_LENGTH = 2000;  // the log cuts longer messages

// A request that waits for its answer, and later the answer that waits for its callback to run.
struct CallbackData {
    int32_t msgID = 0;
    NetMgr::Callback callback;
    std::function<void()> lost;  // called instead when the answer never comes
    std::shared_ptr<const google::protobuf::Message> msg;
    bool isSucceed = false;
};

struct State {
    State() : msgTool(ConnectionConfig::Get().encryptMap, ConnectionConfig::Get().decryptMap) {}

    int32_t msgID = 1;  // number of the next request. Requests have odd numbers, reports (CacheSend) even ones
    std::unordered_map<int32_t, CallbackData> callbackDataDict;
    std::deque<CallbackData> waitingPostCallbacks;
    std::unordered_map<int32_t, NetMgr::Callback> serverPushCallbackDict;

    float sendHeartbeatTimer = HEARTBEAT_DELTA;
    float heartbeatTimeoutTimer = HEARTBEAT_DELTA;
    int32_t heartbeatTimeoutCount = 0;

    bool isComplete = false;    // a connection was made and is not announced yet
    int32_t lastLookUp = 0;     // number of the latest DNS look-up
    int32_t currentLookUp = 0;  // number of the DNS look-up under way, or 0
    bool disconnectFlag = false;
    DisconnectStatus statusWhenDisconnected = DisconnectStatus::BeforeLogin;
    bool needsReload = false;

    SentMessages sentMessages{""};
    int32_t msgIDCache = 2;   // number of the next report
    int32_t lastApplied = 0;  // number of the latest report that the server has applied
    // After a login: unconfirmed reports to send again, then new ones made meanwhile.
    std::deque<MsgData> cachedUnSendMessages;
    int32_t initCachedDataCount = -1;  // reports of earlier connections that are still to be confirmed
    bool isCachedInit = false;         // true from the login until the end of the connection has been handled
    bool isAllCachedDataSended = false;

    MsgTool msgTool;                        // decodes on the socket's thread
    std::atomic<bool> isNewStream = false;  // a new connection: msgTool must drop an incomplete message of the old one
    engine::SocketClient client;
};
engine::PerGame<State, engine::Ends::First> S;

std::string ForLog(const google::protobuf::Message* message, size_t most = SIZE_MAX)
{
    return message ? Codec::ToJson(*message, Codec::Json::Log, most) : "null";
}

void ResetHeartbeat(State& s)
{
    s.sendHeartbeatTimer = s.heartbeatTimeoutTimer = HEARTBEAT_DELTA;
    s.heartbeatTimeoutCount = 0;
}

// Decodes what has arrived and writes it to the log. Runs on the socket's thread, so it must not use the game's state.
Received Decode(MsgTool& msgTool, const std::string& bytes)
{
    std::vector<MsgData> frames;
    try {
        frames = msgTool.Decode(bytes);
    } catch (const MsgTool::Damaged& damage) {
        Debug::LogError(damage.what());
    }
    Received all;
    for (MsgData& frame : frames) {
        all.push_back(NetAPI::Parse(std::move(frame)));
        if (!Debug::Enabled()) continue;
        const MsgData& data = all.back().frame;
        if (data.cmd == NetAPIDef::eSTC_ACCESS_HEART_PACKET) {
            Debug::Log(Format("NetMgr 收到了编号：{0} 的心跳", data.flow));
            continue;
        }
        std::string text = ForLog(all.back().message.get(), 4 * MAX_MESSAGE_LENGTH);  // a letter has at most four bytes
        if (engine::text::Length(text) > MAX_MESSAGE_LENGTH) {
            text = engine::text::Substring(text, 0, MAX_MESSAGE_LENGTH) + " 太长，已截断";
        }
        Debug::Log(Format("NetMgr 收到了Flow：{0}, CMD：0x{1:X}的消息, 消息内容：{2}", data.flow, data.cmd, text));
    }
    return all;
}

// Separates entries of waitingPostCallbacks: those behind it run in the next Update().
const CallbackData endOfRound;

// Queues the callbacks that wait for these messages: that of the request, then the one registered for pushes. If none
// is registered, queues endOfRound in its place, so that each Update() runs the callbacks of about one message.
void QueueMessages(State& s, const Received& messages)
{
    for (const ReceivedMessage& received : messages) {
        const MsgData& frame = received.frame;
        if (frame.cmd == NetAPIDef::eSTC_ACCESS_HEART_PACKET) {
            ResetHeartbeat(s);
            continue;
        }
        if (auto request = s.callbackDataDict.extract(frame.flow)) {
            request.mapped().msg = received.message;
            request.mapped().isSucceed = frame.isSucceed;
            s.waitingPostCallbacks.push_back(std::move(request.mapped()));
        }
        auto push = s.serverPushCallbackDict.find(frame.cmd);
        bool isPush = push != s.serverPushCallbackDict.end() && !received.isUnreadable;
        s.waitingPostCallbacks.push_back(isPush ? CallbackData{0, push->second, {}, received.message, true}
                                                : endOfRound);
        NetAPI::OnReceiveData(received);
    }
}

void ProcessCallback(State& s)
{
    while (!s.waitingPostCallbacks.empty()) {
        CallbackData next = std::move(s.waitingPostCallbacks.front());
        s.waitingPostCallbacks.pop_front();
        if (!next.callback) return;  // endOfRound
        next.callback(next.msgID, next.msg.get(), next.isSucceed);
    }
}

// Once a connection has ended, the answers that are still due will never come: calls `lost` for each of their requests,
// in the order in which they were sent.
void LoseAnswers(State& s)
{
    std::map<int32_t, CallbackData> inOrder;
    for (auto& [msgID, request] : std::exchange(s.callbackDataDict, {})) inOrder.emplace(msgID, std::move(request));
    for (auto& [msgID, request] : inOrder) {
        if (request.lost) engine::Guard("a lost answer", request.lost);
    }
}

void ProcessHeartbeat(State& s)
{
    float delta = engine::Time::RealDelta();
    s.sendHeartbeatTimer -= delta;
    if (s.sendHeartbeatTimer <= 0) {
        NetMgr::Send(NetAPIDef::eCTS_ACCESS_HEART_PACKET);
        s.sendHeartbeatTimer = HEARTBEAT_DELTA;
    }
    s.heartbeatTimeoutTimer -= delta;
    if (s.heartbeatTimeoutTimer > 0) return;
    s.heartbeatTimeoutTimer = HEARTBEAT_DELTA;
    if (++s.heartbeatTimeoutCount <= HEARTBEAT_TIMEOUT_MAX_COUNT) return;
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::ConnectionLost);
    NetMgr::CloseConnect("心跳停止");
}

// Whether the server would answer this message now. Before the login it answers only those that belong to the login.
bool CanAsk(const State& s, int32_t cmd)
{
    constexpr int32_t accessGroup = 0x1000, loginGroup = 0x4000;  // ids of a group differ in their last three digits
    int32_t group = cmd & ~0xFFF;
    bool isOfLogin = group <= accessGroup || group == loginGroup || cmd == NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX;
    return s.client.State() == SocketState::Connected && (s.isCachedInit || isOfLogin);
}

void SendFrame(State& s, const MsgData& message, NetMgr::Callback callback, std::function<void()> lost = {})
{
    if (callback) s.callbackDataDict[message.flow] = {message.flow, std::move(callback), std::move(lost)};
    s.client.Send(s.msgTool.Encode(message));
}

// Sends a request and returns its number; see NetMgr::Send.
int32_t Ask(State& s, int32_t cmd, std::optional<std::string> body, const std::string& logText,
            NetMgr::Callback callback, std::function<void()> lost)
{
    if (!CanAsk(s, cmd)) {
        if (!lost) return -1;
        // Run `lost` in the next Update(), because callers that send again at once would loop forever.
        s.waitingPostCallbacks.push_back(endOfRound);
        auto tell = [lost = std::move(lost)](int32_t, const NetMgr::Message*, bool) { lost(); };
        s.waitingPostCallbacks.push_back({s.msgID, std::move(tell)});
        s.msgID += 2;
        return s.waitingPostCallbacks.back().msgID;
    }
    if (cmd == NetAPIDef::eCTS_ACCESS_HEART_PACKET) {
        auto now = engine::FormatDate("yyyy/M/d H:mm:ss", TimerMgr::GetMillisecond(), engine::Time::ZoneMinutes());
        Debug::Log(Format("NetMgr {0}点 发送了Flow: {1} 的心跳", now, s.msgID));
    } else {
        Debug::Log(Format("NetMgr 发送了Flow：{0}, CMD：0x{1:X}的消息, 消息内容：{2}", s.msgID, cmd, logText));
    }
    MsgData data{cmd, s.msgID, std::move(body)};
    s.msgID += 2;
    SendFrame(s, data, std::move(callback), std::move(lost));
    return data.flow;
}

void DoCachedSend(State& s, const MsgData& message)
{
    auto confirmed = [&s](int32_t msgID, const NetMgr::Message*, bool isSucceed) {
        if (isSucceed) s.lastApplied = msgID;
        s.sentMessages.Remove(msgID);
        s.initCachedDataCount--;
    };
    SendFrame(s, message, confirmed);
}

// Sends the next waiting report, one per call, so that many of them spread over several frames. Raises
// Event_AllCacheDataSended once all those of earlier connections are confirmed.
void ProcessCachedUnSendMessages(State& s)
{
    if (!s.isCachedInit) return;
    if (!s.cachedUnSendMessages.empty()) {
        MsgData next = std::move(s.cachedUnSendMessages.front());
        s.cachedUnSendMessages.pop_front();
        Debug::Log(Format("NetMgr+Cache 进入游戏时 重新发送了编号 {0}, ID {1}(0x{1:X})的消息", next.flow, next.cmd));
        DoCachedSend(s, next);
    }
    // Reports that have joined the queue meanwhile must be sent too before the game's data is requested.
    if (s.initCachedDataCount > 0 || !s.cachedUnSendMessages.empty() || s.isAllCachedDataSended) return;
    Debug::Log("NetMgr+Cache 所有本地缓存消息都已经成功送达，可以开始请求GameData");
    s.isAllCachedDataSended = true;
    NetMgr::Event_AllCacheDataSended().Raise();
}

// Writes a report to a file and then sends it, behind older reports that are still waiting. If the connection has just
// ended, the report stays in its file until the next login. A report that cannot be kept (see NetMgr::CanReport) is
// lost, and the game has to be loaded again.
void Report(State& s, int32_t cmd, std::optional<std::string> body, const std::string& logText)
{
    if (!NetMgr::CanReport()) {
        s.needsReload = true;
        if (s.statusWhenDisconnected != DisconnectStatus::NormalPlayGaming) return;
        s.statusWhenDisconnected = DisconnectStatus::SocketClosedWhenSending;
        ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::ConnectionLost);
        return;
    }
    MsgData message{cmd, s.msgIDCache, std::move(body)};
    s.msgIDCache += 2;
    s.sentMessages.Save(message);
    Debug::Log(Format("NetMgr+Cache 发送了编号 {0}, ID {1}(0x{1:X})的消息, 消息内容：{2}", message.flow, cmd, logText));
    if (!NetMgr::IsLoggedIn()) return;  // the report is sent after the next login
    if (!s.cachedUnSendMessages.empty()) return s.cachedUnSendMessages.push_back(std::move(message));
    DoCachedSend(s, message);
}

SentMessages SentBy(int32_t uid) { return SentMessages(engine::Files::Persistent(Format("Cache/{0}", uid))); }

}  // namespace

void NetMgr::Init()
{
    State& s = S();
    // The socket raises its events on threads of its own, while the game's state belongs to the main thread.
    auto onMain = [poster = engine::ActionQueue::Engine().MakePoster(),
                   main = std::this_thread::get_id()](auto action) {
        if (std::this_thread::get_id() == main) return action();
        poster.Post(std::move(action));
    };
    s.client.Connected.Add([&s, onMain](SocketBase&, const engine::EndPoint& to) {
        Debug::Log("NetMgr SocketClient connected to: " + to.Text());
        s.isNewStream = true;
        onMain([&s] { s.isComplete = true; });
    });
    s.client.DataArrived.Add([&s, onMain](SocketBase&, const std::string& bytes) {
        if (s.isNewStream.exchange(false)) s.msgTool.Clear();
        onMain([&s, messages = Decode(s.msgTool, bytes)] { QueueMessages(s, messages); });
    });
    s.client.Disconnected.Add([&s, onMain](SocketBase&, const std::string& reason) {
        Debug::Log("NetMgr SocketClient disconnected: " + reason);
        onMain([&s, reason] {
            AnalyticsModel::UserErrorEvent(SelfEvent::GAME_SERVER_CLOSE_INFO,
                                           Format("{0}:{1}", ZendraGameCallNative::GetCountryShortName(), reason));
            s.disconnectFlag = true;
            ResetHeartbeat(s);
        });
    });
    s.client.StateChanged.Add([](SocketBase&, SocketState state) {
        Debug::Log(Format("NetMgr SocketClient state change to: {0}", NameOf(state)));
    });
    s.client.ErrorReceived.Add([onMain](SocketBase&, const std::string& function, const std::string& error) {
        Debug::Log(Format("NetMgr SocketClient error in function : {0}. Error: {1}", function, error));
        onMain([] { GameServers::Get().UseCachedGameServer = false; });  // the next attempt chooses a server again
    });
}

void NetMgr::Update(bool isInBackground)
{
    State& s = S();
    if (s.isComplete && !Event_CompleteConnect().Empty()) {
        s.isComplete = false;
        if (s.client.State() == SocketState::Connected) Event_CompleteConnect().Raise();
    }
    ProcessCallback(s);
    if (s.client.State() == SocketState::Connected) {
        ProcessHeartbeat(s);
        ProcessCachedUnSendMessages(s);
    } else if (s.disconnectFlag && !isInBackground) {
        s.disconnectFlag = false;
        LoseAnswers(s);
        OnDisconnected().Raise();
        s.isCachedInit = false;
    }
}

void NetMgr::StartConnect(const std::string& host, int32_t port)
{
    State& s = S();
    CloseSocketSliently();  // still open if the player logs in again during the game
    s.disconnectFlag = false;
    LoseAnswers(s);
    s.isCachedInit = false;
    s.currentLookUp = ++s.lastLookUp;
    auto found = [&s, host, port, lookUp = s.currentLookUp](const std::vector<std::string>& addresses) {
        if (s.currentLookUp != lookUp) return;  // this look-up was cancelled, or a newer one has begun
        s.currentLookUp = 0;
        if (!addresses.empty()) return s.client.ConnectInBackground(addresses, uint16_t(port));
        GameServers::Get().UseCachedGameServer = false;
        Debug::Log("", "NetMgr", Format("域名{0}解析出错", host));
        Event_UnknownHost().Raise(host);
    };
    engine::FindAddresses(host, found);
}

void NetMgr::CloseConnect(const std::string& reason)
{
    SocketState state = GetClientState();
    if (state != SocketState::Connected && state != SocketState::Connecting) return;
    // The server could not be reached, so the next attempt chooses one again.
    if (state == SocketState::Connecting) GameServers::Get().UseCachedGameServer = false;
    // No socket is open during a look-up, so no event of the socket will set the flag.
    if (std::exchange(S().currentLookUp, 0)) S().disconnectFlag = true;
    S().client.Close(reason);
}

void NetMgr::CloseSocketSliently()
{
    S().currentLookUp = 0;
    S().client.CloseSliently();
}

SocketState NetMgr::GetClientState() { return S().currentLookUp ? SocketState::Connecting : S().client.State(); }

bool NetMgr::IsLoggedIn() { return S().isCachedInit && S().client.State() == SocketState::Connected; }

bool NetMgr::IsOnline() { return IsLoggedIn() && !UIMgr::IsOpen(UIDef::AutoReconnectUI); }

double NetMgr::PauseAfter(int32_t failures)
{
    const int seconds = (1 << std::min(failures, 9)) / 2;  // 0, 1, 2, 4 ...
    return seconds * double(engine::Random::Shared().Float(0.5f, 1.5f));
}

int32_t NetMgr::Send(int32_t cmd, const Message* message, Callback callback, std::function<void()> lost)
{
    std::optional<std::string> body;
    if (message) body = Codec::Encode(*message);
    return Ask(S(), cmd, std::move(body), Debug::Enabled() ? ForLog(message) : "", std::move(callback),
               std::move(lost));
}

int32_t NetMgr::SendString(int32_t cmd, const std::string& text, Callback callback, std::function<void()> lost)
{
    return Ask(S(), cmd, text, text, std::move(callback), std::move(lost));
}

bool NetMgr::IsWaitingFor(int32_t msgID)
{
    if (GetClientState() == SocketState::Connected && S().callbackDataDict.contains(msgID)) return true;
    return std::ranges::any_of(S().waitingPostCallbacks, [&](const CallbackData& one) { return one.msgID == msgID; });
}

void NetMgr::Forget(int32_t msgID)
{
    S().callbackDataDict.erase(msgID);
    std::erase_if(S().waitingPostCallbacks, [msgID](const CallbackData& one) { return one.msgID == msgID; });
}

void NetMgr::RegisterServerPushMessage(int32_t cmd, Callback callback)
{
    S().serverPushCallbackDict[cmd] = std::move(callback);
}

void NetMgr::CacheSend(int32_t cmd, const Message* message)
{
    std::optional<std::string> body;
    if (message) body = Codec::Encode(*message);
    Report(S(), cmd, std::move(body), Debug::Enabled() ? ForLog(message) : "");
}

// A report reaches the server over this connection or, if it has just ended, after the next login. If it ended with a
// rollback, or because the account is in use elsewhere, reports are no longer kept.
bool NetMgr::CanReport()
{
    const State& s = S();
    bool isRefused = s.statusWhenDisconnected == DisconnectStatus::Rollback ||
                     s.statusWhenDisconnected == DisconnectStatus::AccountAlreadyInGame;
    return PlayerData::UserID() && (s.client.State() == SocketState::Connected || (s.isCachedInit && !isRefused));
}

void NetMgr::SendString(int32_t cmd, const std::string& text) { Report(S(), cmd, text, text); }

void NetMgr::InitCache(int32_t uid, int32_t msgIDFromServer)
{
    State& s = S();
    s.sentMessages = SentBy(uid);
    // The server has fallen back to an older copy of its database. The stored reports build on changes that it has
    // lost: on the older island they would replace or double objects.
    if (PlayerData::UserID() == uid && msgIDFromServer < s.lastApplied) s.sentMessages.Clear();
    s.lastApplied = msgIDFromServer;
    PlayerData::SetUserID(uid);
    auto missing = s.sentMessages.Load(msgIDFromServer);
    const int32_t next = (msgIDFromServer | 1) + 1;  // an even number
    // The server lacks reports that this device no longer has, or has some that this device never sent: it has changed
    // to another copy of its database, or a report could not be saved.
    if (next + 2 * int32_t(missing.size()) != s.msgIDCache) s.needsReload = true;
    s.msgIDCache = next;
    // The server accepts only consecutive numbers. If a stored report is missing, the later ones are renumbered.
    for (MsgData& message : missing) {
        int32_t oldNumber = message.flow;
        message.flow = s.msgIDCache;
        s.msgIDCache += 2;
        if (message.flow == oldNumber) continue;
        s.sentMessages.Save(message);
        s.sentMessages.Remove(oldNumber);
    }
    for (MsgData& message : s.sentMessages.LoadUnsent()) {
        message.flow = s.msgIDCache;
        s.msgIDCache += 2;
        s.sentMessages.Save(message);
        missing.push_back(std::move(message));
    }
    s.sentMessages.RemoveUnsent();
    s.initCachedDataCount = int32_t(missing.size());
    s.isAllCachedDataSended = missing.empty();
    s.cachedUnSendMessages.assign(missing.begin(), missing.end());
    s.isCachedInit = true;
}

bool NetMgr::IsAllCachedDataSended() { return S().isAllCachedDataSended; }

void NetMgr::ClearAllMessages(int32_t uid) { SentBy(uid).Clear(); }

void NetMgr::ReloadNow()
{
    S().needsReload = true;
    if (IsLoggedIn()) CloseConnect("the game is in doubt");  // a login under way asks NeedsReload itself
}
void NetMgr::ReloadAfterBreak() { S().needsReload = true; }
bool NetMgr::NeedsReload() { return S().needsReload; }
void NetMgr::MarkReloaded() { S().needsReload = false; }

DisconnectStatus NetMgr::StatusWhenDisconnected() { return S().statusWhenDisconnected; }

void NetMgr::SetStatusWhenDisconnected(DisconnectStatus status) { S().statusWhenDisconnected = status; }
