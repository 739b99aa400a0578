#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/presentation/ShowObjectData.h"

class MapObject;
struct LotteryData;
namespace GameProto {
class Get_glory_medal_limit_info;
class Large_festival_event_data;
enum Play_lottery_type : int;
}  // namespace GameProto

// The lottery of the large festival: the player's tickets, and how far their draws have come towards its next stage.
// Each draw adds points, and after the last stage the count begins again.
class MajorFestivalsLotteryModel {
public:
    static void InitData(const GameProto::Large_festival_event_data& data);
    static void RefreshTicketGetTime(const GameProto::Get_glory_medal_limit_info* limitData);

    static int32_t TicketMount();
    static void AddTickets(int32_t count);
    static int32_t RemainMount();  // free tickets that may still be found today
    // One that was found while a thing was being used flies to the player.
    static void RequestGetTicket(const MapObject& obj, int32_t count);

    static const LotteryData* Table();  // of this month, null when there is none

    // One draw, or ten at once.
    static bool CanDraw(GameProto::Play_lottery_type type);  // the festival is on, and the tickets suffice
    // Asks the server to draw. The player gets what was won with the answer, also when the caller is gone by then.
    // answered runs once: with what was won, or empty after a refusal or a lost answer. False, and nothing happens,
    // while the answer to an earlier draw is still due.
    using Won = std::vector<ShowObjectData>;
    static bool Draw(GameProto::Play_lottery_type type, std::function<void(const std::optional<Won>&)> answered);

    static int32_t LotteryCount();  // points since the count last began
    static int32_t StageReceivedCount();
    static void Lottery(int32_t ticketCount, int32_t grandCount, const LotteryData& tableData);  // after a draw

    static engine::Event<>& Event_RefreshData();  // tickets have come
    static engine::Event<>& Event_StageRewardReciveCountChange();
};
