#pragma once
#include <string>

#include "engine/desktop/Driver.h"

// All that a player owns or has reached apart from the island and the purse, as the client's models have it. One line
// for each fact. After a new start of the program the lines must be the same.
std::string Belongings();

// Opens the panels that show these facts and returns their texts, one line for each.
std::string TextsOfPanels(engine::Driver& driver);
