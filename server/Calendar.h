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

// What the server has on when: `assets/server/calendar.json` says for the days of each month which festivals and
// activities there are. Times are seconds since 1970, days those of UTC.
class Calendar {
public:
    // What is on, with everything that is said of it.
    struct Entry {
        std::string name;
        int32_t place = 0;  // in the calendar's list
        int32_t month = 0;  // from 1
        int64_t start = 0, end = 0;
    };
    static std::vector<Entry> At(std::string_view kind, int64_t now);
    static const engine::Json& Book();
    // One of the book's records. Throws a JsonError with its name and what is wrong in it.
    static void Read(const std::string& name, const engine::Json& from, google::protobuf::Message& to);

    // The festival that is on, or the one that begins within a day; nothing when there is none.
    static std::optional<GameProto::Festival_Data> Festival(int64_t now);
};
