#pragma once
#include <cstdint>
#include <optional>
#include <vector>

namespace GameProto {
class Alliance_response_data;
}
class Visit;

// What other desks need of the alliances. Their records hold of each member the number and the donations alone; Shown
// adds everything else that players see of each other.
namespace alliances {

std::optional<GameProto::Alliance_response_data> Find(Visit& visit, uint32_t id);
std::vector<GameProto::Alliance_response_data> All(Visit& visit);  // with what their members have done by now
void Save(Visit& visit, const GameProto::Alliance_response_data& league);
GameProto::Alliance_response_data Shown(Visit& visit, GameProto::Alliance_response_data league);

}  // namespace alliances
