#pragma once
#include <set>
#include <string>

class GameServer;

// All objects of the island as the client has them: on its cells, flying about, and in loot balls. One text for each.
std::multiset<std::string> ThingsOnTheIsland();

// How the server's copy of the island differs from the client's: a line for each object that is missing on one side or
// has other contents. Empty when both are equal.
std::string DifferenceAtTheServer(GameServer& server);

// The same for currencies, levels, chapters, tasks and the backpack.
std::string PurseDifferenceAtTheServer(GameServer& server);

// The same for the land: which cells are dead, and how far they are healed.
std::string LandThatDiffersAtTheServer(GameServer& server);

// The same for the player's alliance, except for what simulated members change by themselves.
std::string AllianceDifferenceAtTheServer(GameServer& server);

// Like DifferenceAtTheServer, but only for objects that stand on no cell. For maps whose cells the server does not
// know.
std::string MonstersThatDifferAtTheServer(GameServer& server);
