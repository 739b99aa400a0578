#pragma once
#include <cstdint>

class GameServer;

// Puts the player's first visit a month back. So there are a calendar of check-ins, and letters with what the player
// has left in last month's festival. The client knows of them after the next login.
void HaveComeAMonthAgo(GameServer& server);

// Turns a new player into one who has played for a year: all open land lives, many objects and dragons have the highest
// level or the one below, the purse is nearly full, and the festival is nearly done. Some of this is only known to the
// server, so the program has to be started again afterwards.
void PlayForAYear(GameServer& server, uint32_t seed);
