#pragma once
#include <cstdint>
#include <optional>

#include "engine/assets/Json.h"

namespace google::protobuf {
class Message;
}
namespace GameProto {
class Festival_Data;
}

// The server's calendar: `assets/server/calendar.json` says on which days of each month which festivals and activities
// are on. Times are seconds since 1970, days those of UTC.
class Calendar {
public:
    struct Entry {
        std::string name;
        int32_t id = 0;     // of its row in the calendar, up to 99
        int32_t month = 0;  // from 1
        int64_t start = 0, end = 0;
    };
    static std::vector<Entry> At(std::string_view kind, int64_t now);  // all of this kind that are on

    // Seconds in which the server still accepts what players do in a festival or an activity that is over. Their clocks
    // may be a little behind, and their requests take time.
    static constexpr int64_t mayBeLate = 10;
    static std::vector<Entry> StillAt(std::string_view kind, int64_t now);  // when none is on, those that are just over

    static const engine::Json& Book();  // the whole calendar.json
    // Turns a record of the calendar into a message. Throws a JsonError that names the record and its fault.
    static void Read(const std::string& name, const engine::Json& from, google::protobuf::Message& to);

    // The festival that is on, or one that begins within a day; null when there is none.
    static std::optional<GameProto::Festival_Data> Festival(int64_t now);
};
