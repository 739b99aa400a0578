#pragma once
#include <cstdint>
#include <optional>

namespace GameProto {
class Alliance_response_data;
}
class Visit;

// What other desks need of the alliances. Their records hold of each member the number and the donations alone; Shown
// adds everything else that players see of each other.
namespace alliances {

std::optional<GameProto::Alliance_response_data> Find(Visit& visit, uint32_t id);
void Save(Visit& visit, const GameProto::Alliance_response_data& league);
GameProto::Alliance_response_data Shown(Visit& visit, GameProto::Alliance_response_data league);

}  // namespace alliances
