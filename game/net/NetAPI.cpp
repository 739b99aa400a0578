#include "game/net/NetAPI.h"

#include <network.pb.h>

#include "engine/assets/Files.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/net/panels/ReConnectUI.h"
#include "game/net/ReplyRule.h"
#include "game/proto/Codec.h"
#include "game/tables/L10NMgr.h"

using engine::Format;
using enum NetAPIDef::Id;

namespace {

struct State {
    std::function<void()> getTimestampCallback;
    std::string errorText;
};
engine::PerGame<State> S;

// Whether the body of this message may hold a password, the data of an identity card, the secret text of a payment, a
// chat or a letter of the player. Such bodies go into no file.
bool IsSecret(int32_t cmd)
{
    return (cmd >= eSTC_LOGIN_LOGIN && cmd <= eSTC_LOGIN_GUEST_REGISTER) || cmd == eSTC_LOGIN_ID_CARD_CERT ||
           cmd == eSTC_CREATE_TICKET || cmd == eSTC_ALLIANCE_CHAT_MSG || cmd == eSTC_MESSAGE_WORLD_CHAT_MSG ||
           cmd == eSTC_MESSAGE_GET_MAIL_LIST;
}

void ReportError(const std::string& error)
{
    AnalyticsModel::UserErrorEvent(SelfEvent::GAME_ERROR_UI_SHOW, error);
    Debug::LogError(error);
}

// Logs the error, and writes the message's body to a file in the player's folder for the developers.
void KeepUnreadable(const MsgData& frame)
{
    if (!frame.data) {
        return ReportError(Format(
            "NetAPI:{0}超级致命的问题 ----服务器发送了 空数据，  实际上这条数据不应该是null！！！！", frame.cmd));
    }
    ReportError(Format("NetAPI:{0} cannot be read", frame.cmd));
    if (IsSecret(frame.cmd)) return;
    auto now = engine::FormatDate("yyyyMMddHHssmm", engine::Time::LocalMilliseconds(), engine::Time::ZoneMinutes());
    std::string name = Format("{0}_{1}_{2:X}_{3}", PlayerData::UserID(), frame.flow, frame.cmd, now);
    engine::Files::Write(engine::Files::Persistent(name), *frame.data);
}

// The server has refused what the client takes for possible, so their copies of the game differ: closes the connection,
// and the game is loaded again.
void RollBack(const std::string& status)
{
    S().errorText = status;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::Rollback);
    NetMgr::CloseConnect("服务端回复逻辑错误");
}

}  // namespace

void NetAPI::RequestTimeStamp(std::function<void()> callback)
{
    S().getTimestampCallback = std::move(callback);
    NetMgr::Send(eCTS_ACCESS_GET_TIME);
}

void NetAPI::TakeServerTime(const std::string& timestamp)
{
    auto server = engine::text::ToInt64(timestamp);
    // With an impossible clock the game would save times that trouble every later start. From 2037 on, the server's
    // clock may be a year ahead of the device's.
    constexpr int64_t year2020 = 1'577'836'800'000, year2038 = 1000ll * INT32_MAX, year = 366 * 86'400'000ll;
    const int64_t latest = std::max(year2038, engine::Time::LocalMilliseconds() + year);
    if (!server || *server < year2020 || *server > latest) {
        engine::Log::Error("The server's clock is wrong: it says " + timestamp);
        return NetMgr::CloseConnect("the server's time is impossible");
    }
    Debug::Log("TimerMgr", "获得服务器时间戳：" + timestamp);
    TimerMgr::SetMillisecond(*server);
    if (auto callback = std::exchange(S().getTimestampCallback, {})) callback();
}

const std::string& NetAPI::ErrorText() { return S().errorText; }

ReceivedMessage NetAPI::Parse(MsgData frame)
{
    ReceivedMessage received{std::move(frame)};
    MsgData& data = received.frame;
    const ReplyRule* rule = ReplyRule::Find(data.cmd);
    received.isUnknown = !rule;
    if (!rule) return received;
    if (rule->type) {
        // Without a body the player has no saved game; LoadGameDataMgr shows an error.
        if (!data.data && data.cmd == eSTC_GAMESER_GET_GAME_INFO) return received;
        std::shared_ptr<google::protobuf::Message> message(rule->type->New());
        received.isUnreadable = !data.data || !Codec::ParseInto(*data.data, *message);
        if (received.isUnreadable) return received;
        received.message = std::move(message);
        data.data.reset();
    }
    auto verdict = rule->judge(received.message.get());
    data.isSucceed = verdict.isSucceed;
    received.reloadReason = std::move(verdict.reloadReason);
    return received;
}

void NetAPI::OnReceiveData(const ReceivedMessage& received)
{
    const MsgData& frame = received.frame;
    if (received.isUnreadable) return KeepUnreadable(frame);
    if (received.isUnknown) {
        NetErrorUICtrl::ShowError(L10NMgr::GetText(Words::ConnectionLost),
                                  Format("{0}\n{1}\nUnknow CMD:{2:x}", L10NMgr::GetText(Words::ServerDisagrees),
                                         L10NMgr::GetText(Words::ConnectAgain), frame.cmd));
        return Debug::LogError(Format("Unknow CMD:{0:x}", frame.cmd));
    }
    if (!received.reloadReason.empty()) return RollBack(received.reloadReason);

    switch (frame.cmd) {
        case eSTC_ACCESS_GET_TIME:
            return TakeServerTime(frame.data.value_or(""));
        case eSTC_ACCESS_SEND_LOGIN_ERROR:
            return NetMgr::SetStatusWhenDisconnected(DisconnectStatus::AccountAlreadyInGame);
        case sSTC_GAMESER_LINK_ERROR:
            NetMgr::SetStatusWhenDisconnected(DisconnectStatus::AccountAlreadyInGame);
            return NetMgr::CloseConnect("收到0x03FFE");
        case eSTC_ERROR_FLOW:
            // A report is missing. The server rejects all later ones and closes the connection.
            if (NetMgr::StatusWhenDisconnected() != DisconnectStatus::NormalPlayGaming) return;
            NetMgr::SetStatusWhenDisconnected(DisconnectStatus::ErrorFlow);
            return ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::ConnectionLost);
        case eSTC_EVENT_NOT_OPEN:
            return Debug::Log("服务端返回活动已经结束");
    }
}
