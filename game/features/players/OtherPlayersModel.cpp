#include "game/features/players/OtherPlayersModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/tables/L10NMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    int32_t cardOf = 0;  // the player whose card was requested last
    Request card;
    std::function<void(const OtherPlayersModel::Card*)> cardAnswered;
    std::map<int32_t, Request> reports;  // by the reported player's id
};
PerGame<State> S;

}  // namespace

bool OtherPlayersModel::RequestCard(int32_t userId, std::function<void(const Card*)> answered)
{
    State& s = S();
    if (s.cardOf != userId) s.card.Forget();
    s.cardOf = userId;
    s.cardAnswered = std::move(answered);
    Get_more_info_event event;
    event.set_dst_user_id(uint32_t(userId));
    auto replied = [](const Card& card, Outcome) {
        auto answered = std::move(S().cardAnswered);  // this callback may request the next card
        answered(card.status() == GAME_COMMON_STATUS_SUCCESS ? &card : nullptr);
    };
    return s.card.Send(&s, NetAPIDef::eCTS_FRIEND_GET_USER_MORE_INFO, &event, replied);
}

void OtherPlayersModel::ForgetCard() { S().card.Forget(); }

void OtherPlayersModel::Report(int32_t userId, int32_t reason, const std::string& message,
                               std::function<void()> received)
{
    Report_event event;
    event.set_dst_user_id(uint32_t(userId));
    event.set_type(Report_type(reason + 1));
    event.set_send_msg(message);
    auto replied = [reason, received = std::move(received)](const Game_common_response&, Outcome outcome) {
        constexpr int32_t firstReason = 26800020;  // text id of the first reason; the others follow
        if (outcome != Outcome::Yes) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_REPORT_REASON, L10NMgr::GetText(firstReason + reason));
        received();
    };
    S().reports[userId].Send(&S(), NetAPIDef::eCTS_MESSAGE_REPORT_EVENT, &event, std::move(replied));
}
