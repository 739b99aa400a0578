#pragma once
#include <cstdint>

#include "engine/assets/Database.h"
#include "engine/scene/Component.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// Keeps the festival's map in a database of its own while it is played: each cell with what stands on it, and every
// monster. Changes are noted as they happen and written together ten times a second, with the values that they have by
// then. Elsewhere, and while a map is built or cleared, nothing is noted. The game never reads it back, and that is
// meant: its makers look there when a player's festival went wrong.
class SaveInTime : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Update() override;

    static void Init(int32_t uid);
    static void InitializeDataTabel();  // once a festival map stands; what an earlier one left unwritten is dropped

    // Without an object or monster: it is gone.
    static void UpdateMapObjectTable(Point cell, MapObject* object);
    static void UpdateMapGridTable(MapGrid& grid);
    static void UpdateMonsterTable(int32_t onlyId, MapObject* monster);

    static constexpr const char* MapGridTableName = "map_object_data";
    static constexpr const char* MonsterTableName = "map_monster_data";
    static bool haveCache();
    static engine::SqlTable LoadTable(const char* name);  // without columns when there is none
    static void DeleteDataTable();
};
