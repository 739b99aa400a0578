#pragma once
#include <algorithm>
#include <cstdint>

namespace GameProto {
class Login_data;
}

// What a player owns in numbers: currencies, experience and VIP points, with the levels that they lead to.
namespace purse {

// The changed value, but never less than 0.
inline uint64_t Changed(uint64_t value, int64_t by) { return uint64_t(std::max<int64_t>(int64_t(value) + by, 0)); }

uint64_t Held(const GameProto::Login_data& game, int32_t type);  // how much the player has; `type` as in AddMaterial
// The most gold or stone that the player can have, with storehouses.
uint64_t Capacity(const GameProto::Login_data& game, int32_t type);
void AddDiamonds(GameProto::Login_data& game, int64_t count);  // gems that are taken also count as spent
void AddVipPoints(GameProto::Login_data& game, int64_t count);
// `type` is the id in rewards and prices: a MATERIAL_TYPE or a special item. Other ids, such as those of objects,
// change nothing.
void AddMaterial(GameProto::Login_data& game, int32_t type, int64_t count);
// For goods that were paid for: adds all of them, even beyond the limit of Capacity.
void AddBeyondLimit(GameProto::Login_data& game, int32_t type, int64_t count);

void AddStamina(GameProto::Login_data& game, int64_t count);
// Adds the stamina that has come back since the last call, up to the limit of the VIP level. `now` is in seconds since
// 1970. Each visit begins and ends with this call, so that a new, higher limit does not count for the time before.
void RecoverStamina(GameProto::Login_data& game, int64_t now);

}  // namespace purse
