#pragma once
#include <string>

// What a player has reached and owns beside the island and the purse, as the client's own models tell it: a line for
// each thing that a new start has to bring back.
std::string Belongings();
