#pragma once
#include <functional>
#include <type_traits>

#include "game/proto/Codec.h"
#include "server/Visit.h"

// A desk handles one kind of message. It returns the status that the answer will carry. With any other status than Yes,
// nothing that it has changed is saved. Where the answer has another number for success, GameServer translates Yes.
using Desk = std::function<int32_t(Visit& visit, std::string_view request, google::protobuf::Message& answer)>;
constexpr int32_t Yes = 1, No = 100;  // GAME_COMMON_STATUS_SUCCESS and GAME_COMMON_STATUS_FAILED

// The desks of one subject, by the numbers of their messages, and the SQL that creates the subject's tables at the
// start.
struct Subject {
    std::vector<std::pair<int32_t, Desk>> desks;
    const char* tables = "";
    void (*heartbeat)(Visit&) = nullptr;  // called with each heartbeat of a player, every 15 seconds
};

// Each subject is defined in the file of its name.
namespace desks {
extern const Subject Activities, Alliances, Bosses, Chapters, CheckIns, Dragons, Festivals, GiftCodes, Handbook, Island,
    Letters, Parcel, Player, Raids, Rankings, SevenDays, Shop, SmallFestivals, Tasks, Tickets, Vip;
}

// Makes a desk of a plain function. The function takes the visit or only the player's game, then the request, the
// answer to be filled, or both. It returns the status; a function that returns nothing always succeeds.
//     void Rename(Login_data& game, const Monster_rename_event& event)
//     Game_common_status Join(Visit& visit, const Join_alliance_event& event, Join_alliance_response& answer)
template <class Result, class Who, class Request, class... Answer>
Desk On(Result (*function)(Who&, const Request&, Answer&...));
template <class Result, class Who, class Answer>
    requires(!std::is_const_v<Answer>)
Desk On(Result (*function)(Who&, Answer&));

// ---- details of On

template <class Who>
Who& VisitOrGame(Visit& visit)
{
    if constexpr (std::is_same_v<Who, Visit>) {
        return visit;
    } else {
        return visit.game;
    }
}

template <class Function, class... Given>
int32_t StatusOf(Function function, Given&... given)
{
    if constexpr (std::is_void_v<decltype(function(given...))>) {
        function(given...);
        return Yes;
    } else {
        return int32_t(function(given...));
    }
}

template <class Result, class Who, class Request, class... Answer>
Desk On(Result (*function)(Who&, const Request&, Answer&...))
{
    return [function](Visit& visit, std::string_view request, google::protobuf::Message& answer) {
        auto event = Codec::Parse<Request>(request);
        return event ? StatusOf(function, VisitOrGame<Who>(visit), *event, dynamic_cast<Answer&>(answer)...) : No;
    };
}

template <class Result, class Who, class Answer>
    requires(!std::is_const_v<Answer>)
Desk On(Result (*function)(Who&, Answer&))
{
    return [function](Visit& visit, std::string_view, google::protobuf::Message& answer) {
        return StatusOf(function, VisitOrGame<Who>(visit), dynamic_cast<Answer&>(answer));
    };
}
