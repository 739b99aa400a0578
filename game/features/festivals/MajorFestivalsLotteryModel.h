#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/presentation/ShowObjectData.h"

class MapObject;
struct LotteryData;
struct LotteryPriceData;
namespace GameProto {
class Get_glory_medal_limit_info;
class Large_festival_event_data;
enum Play_lottery_type : int;
}  // namespace GameProto

// The lottery of the large festival: the player's tickets, draws and points. Each draw adds points. With enough of them
// a stage is reached, which brings a further reward. After the last stage the points begin again.
class MajorFestivalsLotteryModel {
public:
    static void InitData(const GameProto::Large_festival_event_data& data);
    static void RefreshTicketGetTime(const GameProto::Get_glory_medal_limit_info* limitData);  // sets RemainMount

    static int32_t TicketMount();
    static void AddTickets(int32_t count);
    static int32_t RemainMount();  // free tickets that may still be found today
    static void RequestRemainMount();
    // Asks the server for free tickets that the player has found in a thing on the map, and lets a ticket fly from
    // there. Never more than RemainMount.
    static void RequestGetTicket(const MapObject& obj, int32_t count);
    // Buys a pack of tickets. Returns false when the player has too few gems. Does nothing while the answer to an
    // earlier purchase is due.
    static bool RequestBuyTicket(const LotteryPriceData& pack);

    static const LotteryData* Table();  // of this month, null when there is none

    // One draw, or ten at once.
    static bool CanDraw(GameProto::Play_lottery_type type);  // the festival is on, and the tickets suffice
    // Asks the server to draw. The player gets the prizes with the reply, even if the caller no longer exists.
    // `answered` runs once: with the prizes, or with nullopt if the request was refused or the reply lost. Returns
    // false, and never calls `answered`, while an earlier draw waits for its reply.
    using Won = std::vector<ShowObjectData>;
    static bool Draw(GameProto::Play_lottery_type type, std::function<void(const std::optional<Won>&)> answered);

    static int32_t LotteryCount();        // points of this round; a new round begins after the last stage
    static int32_t StageReceivedCount();  // stages reached in this round
    // Books a draw that costs ticketCount tickets and brings grandCount points.
    static void Lottery(int32_t ticketCount, int32_t grandCount, const LotteryData& tableData);

    static inline engine::GameEvent<> Event_RefreshData;  // the player has got tickets
    static inline engine::GameEvent<> Event_StageRewardReciveCountChange;
};
