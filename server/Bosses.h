#pragma once

namespace GameProto {
class Alliance_response_data;
}
class Visit;
struct Neighbour;

// What the alliances' desk needs of their bosses.
namespace bosses {

// A member whom nobody plays attacks the present boss. They share the first half of its life; the second is left to
// players, who want to be there when it falls.
void Fight(Visit& visit, const GameProto::Alliance_response_data& league, const Neighbour& member);

// The player's alliance has risen since he was last shown its level.
bool HasGrown(Visit& visit, const GameProto::Alliance_response_data& league);

}  // namespace bosses
