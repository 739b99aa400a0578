#pragma once
#include <cstdint>

class GameServer;

// Makes of a new player one who has played for a year: all open land lives, things and dragons stand at the tops of
// their chains or just below, purse and stores are nearly full, tasks and festivals nearly done. Part of it only the
// server knows, so the player has to start again.
void PlayForAYear(GameServer& server, uint32_t seed);
