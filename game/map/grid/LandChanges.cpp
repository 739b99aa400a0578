#include "game/map/grid/LandChanges.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/Speciality.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapGridState;

namespace {

constexpr int32_t raidDarkness = 1;  // id of the DeadLandData for land that raiders harvested

// Restarts the object's timers if all cells under it are cured.
void WakeEntity(MapObject& entity, MapGrid& cell)
{
    if (!entity.isEntity || !entity.IsPurified()) return;
    // Unlike all later waits, the one after a cure stays below the interval's upper bound.
    const SpawnEventData* spawn = TableDataMgr::GetSingleSpawnEventData(entity.Id());
    if (spawn && spawn->interval.size() == 2) {
        const int32_t wait = engine::Random::Shared().Int(spawn->interval[0], spawn->interval[1]);
        entity.spawn.StartDerivativeTurnOnTheTimer(float(wait));
    }
    entity.life.StartSurvivalTurnOnTheTimer();
    entity.tap.StartClickOutPutTurnOnTheTimer();
    entity.harvest.StartCollectTurnOnTheTimer();
    if (auto* special = entity.node->Get<Speciality>()) special->Woken();
    CellRows::UpdateMapObjectTable(cell.point, &entity);
}

// Starts the waiting purifiers on the newly cured cell and beside it. If a purifier beside it stands on a dead cell,
// that cell is cured first.
void StartPurifiersAround(const MapGrid& cured)
{
    std::vector<UpdateTerrainInfo> changes;
    if (cured.entity && cured.entity->purifier.IsWaiting()) cured.entity->purifier.PurifierStart();
    for (Point point : cured.point.Surrounded()) {
        MapGrid* cell = MapCells::GetMapGridData(point);
        if (!cell || !cell->entity || !cell->entity->purifier.IsWaiting()) continue;
        if (cell->Status() == UnlockButDead) {
            cell->SetStatus(UnlockAndCured);
            changes.push_back({.point = point, .state = UnlockAndCured});
        }
        if (cell->entity->purifier.IsWaiting()) cell->entity->purifier.PurifierStart();
    }
    LandChanges::SendGridStatusChange(UpdateTerrainEventType::AllChange, changes);
}

bool AnyCellIsCured()
{
    return std::ranges::any_of(MapCells::MapGrids(),
                               [](const MapGrid* cell) { return cell->Status() == UnlockAndCured; });
}

void Report(const UpdateTerrainInfo& change, UpdateTerrainEventType type, GameProto::Update_terrain_event& event)
{
    GameProto::Update_terrain_info& info = *event.add_list();
    auto includes = [type](UpdateTerrainEventType value) { return (uint32_t(type) & uint32_t(value)) != 0; };
    info.set_type(uint32_t(type));
    *info.mutable_coord() = DataConvert::GetCoord(change.point);
    if (includes(UpdateTerrainEventType::StatusChange)) info.set_state(GameProto::Grid_state(change.state));
    if (includes(UpdateTerrainEventType::DeadLevelChange)) info.set_dead_level(uint32_t(change.dead_level));
    if (includes(UpdateTerrainEventType::CureCountChange)) info.set_cure_count(uint32_t(change.cure_count));
    if (!change.entity || change.state != UnlockAndCured) return;
    info.set_remove_flag(true);
    *event.add_object() = DataConvert::GetMapObjectData(*change.entity);
}

}  // namespace

void LandChanges::EventMapGridStatusChange(MapGrid& cell, MapGridState last, MapGridState next)
{
    if (last == next) Debug::LogErrorFormat("The cell {0} changes to the state it has", cell.point.ToString());
    const bool becomesCured = last != UnlockAndCured && next == UnlockAndCured;
    const bool stopsBeingCured = last == UnlockAndCured && next != UnlockAndCured;
    engine::Ref<MapObject> entity = cell.entity;
    if (becomesCured && last == UnlockButDead) {
        StartPurifiersAround(cell);
        Deeds::Tell({Deed::CellCured});
    }
    if (entity && becomesCured) WakeEntity(*entity, cell);
    if (entity && becomesCured && last == UnlockButDead) entity->tip.ShowMapObjectTip();
    if (entity && (becomesCured || stopsBeingCured)) MapRegistry::RecordMapObjectWhenGameProcess(entity.Get());
    if (OnIsland() && next == UnlockAndCured) Event_IslandCellCured().RaiseToAll(cell.point);
    if (stopsBeingCured) Deeds::Tell({Deed::CellDarkened});
    if (next != UnlockButDead) return;
    if (entity && stopsBeingCured) {  // on dead land only the object's lifetime goes on
        entity->spawn.StopDerivativeTimer();
        entity->harvest.StopCollectTimer();
        entity->tap.StopClickOutPutTimer();
        entity->tip.HideTip();
    }
    if (entity && !entity->IsDraged()) MapPlacing::SetMapObjectToNormolPostion(*entity, entity->StaticPos());
    if (stopsBeingCured && !AnyCellIsCured()) Deeds::Tell({Deed::AllDarkened});
}

void LandChanges::Revive(MapObject& entity)
{
    entity.DisplayAsUnLockAndCured();
    WakeEntity(entity, *entity.staticMapGridList.front());
    entity.tip.ShowMapObjectTip();
    MapRegistry::RecordMapObjectWhenGameProcess(&entity);
}

void LandChanges::ChangeMapGridStatusToDead(Point point, int32_t purificationLevel)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell || cell->Status() != UnlockAndCured) return Debug::LogError("存储的净化地形有误，请排查");
    cell->SetCurPurificationValue(0);
    cell->deadLandData = TableDataMgr::GetSingleDeadLandData(purificationLevel);
    cell->SetStatus(UnlockButDead);
}

void LandChanges::EventStartPurifier(MapObject& purifier)
{
    std::vector<UpdateTerrainInfo> changes;
    for (Point point : purifier.StaticPos().Surrounded()) {
        MapGrid* cell = MapCells::GetMapGridData(point);
        if (!cell || cell->Status() != UnlockButDead) continue;
        // Not added to `changes`, because SendGridStatusChange gives experience on the island only.
        int32_t exp = cell->deadLandData ? cell->deadLandData->exp : 0;
        if (exp > 0 && !InFestival()) {
            PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP, GameProto::ECMT_PURIFY_THE_DEAD_GROUND,
                                                    exp);
        }
        VFXMgr::PlayDeadLandCuredVFX(*cell);
        cell->SetStatus(UnlockAndCured);
        changes.push_back({.point = point, .state = UnlockAndCured});
    }
    SendGridStatusChange(UpdateTerrainEventType::AllChange, changes);
}

void LandChanges::SendGridStatusChange(UpdateTerrainEventType type, const std::vector<UpdateTerrainInfo>& changes)
{
    if (changes.empty() || !ServerKnowsMap()) return;
    GameProto::Update_terrain_event event;
    for (const UpdateTerrainInfo& change : changes) {
        Report(change, type, event);
        if (change.exp <= 0) continue;
        PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP, GameProto::ECMT_PURIFY_THE_DEAD_GROUND,
                                                change.exp);
    }
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_TERRAIN_STATE, &event);
}

void LandChanges::PlunderSealLand(const std::vector<Point>& darkened)
{
    std::vector<MapGrid*> spared;
    std::vector<UpdateTerrainInfo> changes;
    for (Point point : darkened) {
        MapGrid* cell = MapCells::GetMapGridData(point);
        if (!cell || cell->Status() == Locked) continue;  // land that opens only after this map is built
        cell->deadLandData = TableDataMgr::GetSingleDeadLandData(raidDarkness);
        if (cell->entity && cell->entity->ObjectType() == MapObject::SleepBuilding_ObjectType) {
            spared.push_back(cell);
        } else if (cell->Status() == UnlockAndCured) {
            cell->SetStatus(UnlockButDead);
            changes.push_back({.point = point, .state = UnlockButDead, .dead_level = raidDarkness});
        }
    }
    // Through Event_IslandCellCured the server learns that these cells are no longer dark, even the cured ones.
    for (MapGrid* cell : spared) cell->SetStatus(UnlockAndCured);
    SendGridStatusChange(UpdateTerrainEventType::StatusAndDeadLevelChange, changes);
}

void LandChanges::SealOneLand(Point point)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) return;
    cell->deadLandData = TableDataMgr::GetSingleDeadLandData(raidDarkness);
    if (cell->Status() != Locked) cell->SetStatus(UnlockButDead);
}
