#pragma once
#include <cstdint>

namespace GameProto {
class Add_object_info;
class Coord;
class Grid_data;
class Login_data;
class Map_object_data;
class Monster_data;
class Monster_identity_data;
}  // namespace GameProto

// The island in a saved game: the objects on its cells, the loot balls that float over them, and the dragons.
namespace saved_island {

GameProto::Grid_data* CellAt(GameProto::Login_data& game, const GameProto::Coord& coord);  // null outside the map
// An object without a cell becomes a loot ball.
void Place(GameProto::Login_data& game, const GameProto::Add_object_info& placed);
void Remove(GameProto::Login_data& game, const GameProto::Coord& coord);
bool IsLocked(const GameProto::Login_data& game, int32_t area);  // `area`: id of a MapUnlockData
void Unlock(GameProto::Login_data& game, int32_t area);
void AddLootBall(GameProto::Login_data& game, const GameProto::Map_object_data& ball);

void AddMonster(GameProto::Login_data& game, const GameProto::Monster_data& monster);
void RemoveMonster(GameProto::Login_data& game, const GameProto::Monster_identity_data& identity);
// Turns the dragons of a new map, which stand in cells like other objects, into dragons that fly freely.
void WakeMonsters(GameProto::Login_data& game);

}  // namespace saved_island
