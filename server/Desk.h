#pragma once
#include <functional>
#include <type_traits>

#include "game/proto/Codec.h"
#include "server/Visit.h"

// Serves one kind of message. The result is the status that the answer will carry, and with any other than Yes nothing
// is kept of the visit.
using Desk = std::function<int32_t(Visit& visit, std::string_view request, google::protobuf::Message& answer)>;
constexpr int32_t Yes = 1, No = 100;

// What belongs together: its desks by their messages, and its tables, which are made at the start.
struct Subject {
    std::vector<std::pair<int32_t, Desk>> desks;
    const char* tables = "";
    void (*pulse)(Visit&) = nullptr;  // what happens by itself while a player is here: every few seconds
};

// Each in the file of its name.
namespace desks {
extern const Subject Activities, Alliances, Bosses, Chapters, CheckIns, Dragons, Festivals, GiftCodes, Handbook, Island,
    Letters, Parcel, Player, Raids, Rankings, SevenDays, Shop, SmallFestivals, Tasks, Tickets, Vip;
}

// Makes a desk of a plain function. It takes the visit, or the player's game alone; then what was asked, and the answer
// to be filled, whichever it needs. What it returns is the status; one that returns nothing never refuses.
//     void Rename(Login_data& game, const Monster_rename_event& event)
//     Game_common_status Join(Visit& visit, const Join_alliance_request& request, Join_alliance_response& answer)
template <class Result, class Who, class Request, class... Answer>
Desk On(Result (*function)(Who&, const Request&, Answer&...));
template <class Result, class Who, class Answer>
requires(!std::is_const_v<Answer>) Desk On(Result (*function)(Who&, Answer&));

// ---- how

template <class Who>
Who& CallerAt(Visit& visit)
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
        return event ? StatusOf(function, CallerAt<Who>(visit), *event, dynamic_cast<Answer&>(answer)...) : No;
    };
}

template <class Result, class Who, class Answer>
requires(!std::is_const_v<Answer>) Desk On(Result (*function)(Who&, Answer&))
{
    return [function](Visit& visit, std::string_view, google::protobuf::Message& answer) {
        return StatusOf(function, CallerAt<Who>(visit), dynamic_cast<Answer&>(answer));
    };
}
