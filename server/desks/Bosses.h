#pragma once

namespace GameProto {
class Alliance_response_data;
}
class Visit;
struct Neighbour;

// What other desks need of the alliances' bosses.
namespace bosses {

// A simulated member of the alliance attacks the present boss. Simulated members only take the first half of its life,
// so that real players can beat it.
void Fight(Visit& visit, const GameProto::Alliance_response_data& league, const Neighbour& member);

// Whether the alliance has reached a new level since the player was last shown it.
bool HasGrown(Visit& visit, const GameProto::Alliance_response_data& league);

// Once a new week has begun, sends the members of all alliances the rewards for the last week's ranking.
void SettleWeek(Visit& visit);

}  // namespace bosses
