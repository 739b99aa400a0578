#pragma once
#include <set>
#include <string>

class GameServer;

// Every thing of the island: what stands in its cells, what roams, what floats in balls.
std::multiset<std::string> ThingsOnTheIsland();

// How the server's copy differs, a thing a line, also in what each still holds; no text when it does not.
std::string DifferenceAtTheServer(GameServer& server);

// The same of currencies, levels and what else is counted.
std::string PurseDifferenceAtTheServer(GameServer& server);

// The same of the land: which is dead, and how far it is healed.
std::string LandThatDiffersAtTheServer(GameServer& server);

// The same of the player's alliance, as far as it doesn't change by itself.
std::string AllianceDifferenceAtTheServer(GameServer& server);

// The same of those that roam or float alone: for islands that the server knows nothing of.
std::string MonstersThatDifferAtTheServer(GameServer& server);
