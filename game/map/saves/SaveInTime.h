#pragma once
#include <cstdint>

#include "engine/assets/Database.h"
#include "engine/scene/Component.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// Saves the festival's map in a database of its own while it is played: each cell with its object, and every dragon.
// Changes are noted as they happen and written together ten times a second, with the values of that moment. On other
// maps, and while a map is built or cleared, nothing is noted. Only the first festival map is saved as a whole: on
// later ones, cells that have not changed still show an earlier map. The game never reads this database. Its developers
// do, when a player reports a problem with the festival.
class SaveInTime : public engine::Component {
public:
    void Update() override;

    static void Init(int32_t uid);
    static void InitializeDataTabel();    // once a map is built; drops the changes noted for the last one
    static void InitSaveMapObjects();     // writes all cells anew, so that none shows an earlier map
    static void SetBatchMode(bool isOn);  // while off, each change is written at once, so that no crash loses it

    // Note a change. Null for the object or dragon means that it is gone.
    static void UpdateMapObjectTable(Point cell, MapObject* object);
    static void UpdateMapGridTable(MapGrid& grid);
    static void UpdateMonsterTable(int32_t onlyId, MapObject* monster);
    // The statement that writes an object together with the lock and the dead land of its cell.
    static std::string GetHaveMapGridUpdateCMD(const MapObject& object, const MapGrid& grid);

    static constexpr const char* MapGridTableName = "map_object_data";
    static constexpr const char* MonsterTableName = "map_monster_data";
    static bool haveCache();  // whether there are tables; without a database, also shows the player a warning
    static engine::SqlTable LoadTable(const char* name);  // empty, and without columns, if there is no such table
    static void DeleteDataTable();
};
