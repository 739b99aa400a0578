#include "game/map/MapPicture.h"

#include "engine/assets/Asset.h"
#include "game/core/Debug.h"
#include "game/core/ResMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TableFile.h"

MapSnapshot MapPicture::Packaged(std::string_view name)
{
    auto text = ResMgr::Load<engine::TextAsset>(name);
    if (text) return {.map = engine::FromJson<MapDataCache>(text->text), .isUnplayed = true};
    Debug::LogErrorFormat("There is no map {0}", name);
    return {};
}

bool MapPicture::IsFromNewerTables(int32_t entityId)
{
    return entityId && !TableDataMgr::GetSingleMapObjectData(entityId) &&
           (TableFile::LacksUpdates(TableDataName::MapObjectDataTable) ||
            TableFile::LacksUpdates(TableDataName::EventTemplateMapObjectDataTable));
}

MapSnapshot MapPicture::Now(const MapSnapshot& before)
{
    MapSnapshot now{before.map, {}, {}};
    auto keep = [&](const MapObject& object) -> MapObjectGameData& {
        return now.objects.entityList.emplace_back(DataConvert::GetMapObjectGameData(object));
    };
    for (MapGridGameData& record : now.map.playerDataList) {
        const MapGrid* cell = MapCells::GetMapGridData(record.x, record.y);
        if (!cell) continue;
        // Ids of dead land and objects that only newer tables know are kept unchanged.
        if (cell->Status() == MapGridState::UnlockAndCured) record.purificationLevel = 0;
        if (cell->deadLandData) record.purificationLevel = cell->deadLandData->id;
        record.vegetationHue = cell->deadLandData ? cell->vegetationHue : 0;  // the game never reads it back
        record.sealLockId = cell->sealLockId;
        now.purification.purificationList.push_back({record.x, record.y, cell->CurPurificationValue()});
        const MapObject* object = cell->entity.Get();
        bool isAnchor = object && object->HasRow() && !object->IsZombies() && object->StaticPos() == cell->point;
        if (!IsFromNewerTables(record.entityId)) record.entityId = isAnchor ? object->Id() : 0;
        if (isAnchor) keep(*object);
    }
    for (const auto& [id, objects] : MapRegistry::EntityMapObjectDic()) {
        for (size_t place = 0; place < objects.size(); place++) {
            const MapObject* object = objects[place];
            if (!object->IsMonster() && !object->IsZombies()) continue;
            if (object->CurrentStatus() == StatusName::DeadAnimationStatus) continue;  // it is already dead
            MapObjectGameData& record = keep(*object);
            record.x = object->InstantPos().x;
            record.y = object->InstantPos().y;
            // Monsters without a unique number need different keys.
            if (record.only_id == 0) record.only_id = int32_t(place);
        }
    }
    return now;
}
