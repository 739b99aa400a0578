#pragma once
#include <cstdint>
#include <optional>
#include <vector>

namespace GameProto {
class Alliance_response_data;
}
class Visit;
struct LeagueLevelData;

// What other desks need of the alliances. The stored record of an alliance holds only the id, the donations and the
// joining time of each member; Shown adds everything else that players see of each other.
namespace alliances {

std::optional<GameProto::Alliance_response_data> Find(Visit& visit, uint32_t id);
const LeagueLevelData& LevelOf(const GameProto::Alliance_response_data& league);  // what the alliance's level allows
// All alliances, after adding what simulated members have done since the last call.
std::vector<GameProto::Alliance_response_data> All(Visit& visit);
// The id of a player's present alliance, 0 for none. Simulated players also join alliances that real ones have founded.
uint32_t Of(Visit& visit, uint32_t user);
void Save(Visit& visit, const GameProto::Alliance_response_data& league);
GameProto::Alliance_response_data Shown(Visit& visit, GameProto::Alliance_response_data league);

}  // namespace alliances
