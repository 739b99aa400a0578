#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Players;
namespace engine {
class Database;
}

// The gift codes that calendar.json lists, some of them for one month of each year only. Each player can use a code
// once, and that of a month once a year.
namespace gift_codes {

// Takes a request {"user_id":"7","code":"..."} and returns the answer for the client. Time in seconds.
std::string Use(Players& players, int64_t now, std::string_view question);

std::string OfMonth(int64_t now);

// Returns the code that the news showed last, or another old one if that was long ago, and notes that they now show
// that of the month. Empty until the first player has been here.
std::string ShownLast(engine::Database& database, int64_t now);

}  // namespace gift_codes
