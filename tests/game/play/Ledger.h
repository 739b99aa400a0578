#pragma once
#include <string>

struct MsgData;

// What a report takes from the island without a reason, or brings from nowhere. Things that move are as many as before,
// loot balls let out what they held, and all that is used up at once is of one kind and becomes something. No text when
// it is in order.
//
// The server believes each report, so its copy equals the client's whatever was lost. These are the books beside it.
std::string GoodsThatGoAstray(const MsgData& report);
