#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Players;

// The codes that the calendar's book lists, some of them for one month. Each player gets what belongs to a code once.
namespace gift_codes {

// {"user_id":"7","code":"..."}, and what the player hears. Time in seconds.
std::string Use(Players& players, int64_t now, std::string_view question);

std::string OfMonth(int64_t now);

}  // namespace gift_codes
