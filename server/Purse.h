#pragma once
#include <algorithm>
#include <cstdint>

namespace GameProto {
class Login_data;
}

// What a player owns in numbers: currencies, experience and VIP points, with the levels that they lead to.
namespace purse {

// Never below nothing.
inline uint64_t Changed(uint64_t value, int64_t by) { return uint64_t(std::max<int64_t>(int64_t(value) + by, 0)); }

uint64_t Held(const GameProto::Login_data& game, int32_t type);     // by its id, as below
uint64_t RoomFor(const GameProto::Login_data& game, int32_t type);  // gold or stone, with what storehouses add
void AddDiamonds(GameProto::Login_data& game, int64_t count);       // those spent are counted
void AddVipPoints(GameProto::Login_data& game, int64_t count);
// By the id that rewards and prices name: a MATERIAL_TYPE or a special item.
void AddMaterial(GameProto::Login_data& game, int32_t type, int64_t count);
void AddPaid(GameProto::Login_data& game, int32_t type, int64_t count);  // whole, whatever there is room for

void AddStamina(GameProto::Login_data& game, int64_t count);
// One point after the other comes back, up to the VIP level's limit. `now` is in seconds since 1970. Each visit begins
// and ends with it, so a higher limit has nothing to give for the time before.
void RecoverStamina(GameProto::Login_data& game, int64_t now);

}  // namespace purse
