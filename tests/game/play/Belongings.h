#pragma once
#include <string>

#include "engine/desktop/Driver.h"

// What a player has reached and owns beside the island and the purse, as the client's own models tell it: a line for
// each thing that a new start has to bring back.
std::string Belongings();

// What stands in the windows that lead to all this, a line for each text.
std::string WhatWindowsSay(engine::Driver& driver);
