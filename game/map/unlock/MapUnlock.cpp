#include "game/map/unlock/MapUnlock.h"
#include "game/map/input/CameraGestureMgr.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/tiles/SealLock.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/SoundMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using Type = MapUnlockDataType;

namespace {

struct Area {
    const MapUnlockData* data;
    Ref<MapUnlockSlider> slider;  // none while it waits for its turn
    bool isOpening = false;
};

struct State : Owner {
    Dict<int32_t, Area> locked{Dict<int32_t, Area>::Freed::Keep};  // in the table's order
    std::vector<int32_t> bought;                                   // while no island was there
    ComponentPool<MapUnlockSlider> mapUnlockSliderPool{"MapUnlockSlider"};
    std::vector<Ref<MapGrid>> haunted;  // where an effect plays in the clouds
    Event<int32_t> unLockHighArea;
};
PerGame<State> S;

constexpr int32_t signsAtFirst = 3;  // of ordinary areas among the first locked ones

bool IsHighEnd(const MapUnlockData& data)
{
    return data.type == Type::ConsumeDiamondUnlock || data.type == Type::RechargeUnlock ||
           data.type == Type::WhateverRechargeOrReachLevel;
}

std::vector<MapGrid*> CellsOf(const MapUnlockData& data)
{
    std::vector<MapGrid*> cells;
    for (size_t i = 0; i + 1 < data.area.size(); i += 2) {
        if (MapGrid* cell = MapMgr::GetMapGridData(data.area[i], data.area[i + 1])) cells.push_back(cell);
    }
    return cells;
}

void ShowSlider(Area& area)
{
    area.slider = S().mapUnlockSliderPool.GetInstance();
    if (!area.slider) return;
    const std::vector<int32_t>& place = area.data->barPos.size() >= 2 ? area.data->barPos : area.data->area;
    area.slider->InitData({place[0], place[1]}, *area.data);
}

void HideSlider(Area& area)
{
    if (!area.slider) return;
    S().mapUnlockSliderPool.RecycleInstance(area.slider.Get());
    area.slider = {};
}

// What comes from a purchase, the server knows already.
void SendServerUnlockTerrain(const MapUnlockData& data, bool unlockByLevel)
{
    bool isKnown =
        data.type == Type::RechargeUnlock || (data.type == Type::WhateverRechargeOrReachLevel && !unlockByLevel);
    if (isKnown) return;
    GameProto::Unlock_foggy_event event;
    event.set_id(uint32_t(data.id));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UNLOCK_FOGGY, &event);
}

void EndUnlock(int32_t areaId)
{
    HideSlider(S().locked.At(areaId));
    S().locked.Remove(areaId);
    for (auto& [id, area] : S().locked) {
        if (area.slider || area.isOpening) continue;
        return ShowSlider(area);
    }
}

Routine PlayAnimation(int32_t areaId)
{
    std::vector<Ref<MapGrid>> cells;
    for (MapGrid* cell : CellsOf(*S().locked.At(areaId).data)) cells.push_back(cell);
    S().unLockHighArea.Raise(areaId);
    for (const Ref<MapGrid>& cell : cells) {
        if (cell) MapUnlock::UnlockMapGrid(cell->point);
        SoundMgr::PlayUnsealTree();
        co_await Seconds(0.1f);
    }
    EndUnlock(areaId);
}

// ---- something stirs in the clouds, now here and now there

MapGrid* PickCover(bool isHighEnd)
{
    std::vector<MapGrid*> free;
    for (MapGrid* cell : MapMgr::MapGrids()) {
        bool fits = cell->sealLock && (cell->sealLockId >= 500) == isHighEnd;
        if (fits && std::ranges::find(S().haunted, Ref(cell)) == S().haunted.end()) free.push_back(cell);
    }
    return free.empty() ? nullptr : free[size_t(engine::Random::Shared().Int(0, int32_t(free.size())))];
}

Routine Wander(bool isHighEnd)
{
    Ref<MapGrid> last;
    while (true) {
        Ref<MapGrid> cell = PickCover(isHighEnd);
        if (last) {
            VFXMgr::RemoveSealLockForestVFX(last->point);
            std::erase(S().haunted, last);
        }
        if (!cell) co_return;
        last = cell;
        S().haunted.push_back(cell);
        int32_t seconds = engine::Random::Shared().Int(20, 60);
        VFXMgr::PlaySealLockForestVFX(*cell, seconds);
        co_await Seconds(float(seconds));
    }
}

void SealLockMapGridAddEffectInit()
{
    auto covers = [](bool isHighEnd) {
        return std::ranges::count_if(MapMgr::MapGrids(), [isHighEnd](const MapGrid* cell) {
            return cell->sealLock && (cell->sealLockId >= 500) == isHighEnd;
        });
    };
    for (auto effects = covers(false) / 100; effects > 0; effects--) S().Run(Wander(false));
    for (auto effects = covers(true) / 6; effects > 0; effects--) S().Run(Wander(true));
}

}  // namespace

void MapUnlock::MapUnlockInit()
{
    ClearUnlock();
    int32_t count = 0;
    for (const MapUnlockData* data : TableDataMgr::GetAllMapUnlockDatas()) {
        std::vector<MapGrid*> cells = CellsOf(*data);
        if (data->type == Type::MajorActivityB_ScoreUnlock || cells.empty()) continue;
        if (cells.front()->Status() != MapGridState::Locked) continue;
        Area& area = S().locked[data->id] = {data, {}};
        if (count++ < signsAtFirst || IsHighEnd(*data)) ShowSlider(area);
    }
    SealLockMapGridAddEffectInit();
    for (int32_t id : std::exchange(S().bought, {})) {
        if (S().locked.Contains(id)) UnlockHighEndArea(id);
    }
}

void MapUnlock::ClearUnlock()
{
    S().Renew();
    for (auto& [id, area] : S().locked) HideSlider(area);
    S().locked.Clear();
    for (const Ref<MapGrid>& cell : std::exchange(S().haunted, {})) {
        if (cell) VFXMgr::RemoveSealLockForestVFX(cell->point);
    }
}

bool MapUnlock::IsUnlockHighEndArea(int32_t areaId) { return S().locked.Contains(areaId); }
Event<int32_t>& MapUnlock::Event_UnLockHighArea() { return S().unLockHighArea; }

void MapUnlock::UnlockHighEndArea(int32_t areaId)
{
    if (const Area* area = S().locked.Find(areaId)) {
        CameraGestureMgr* camera = CameraGestureMgr::Instance();
        if (!camera || !area->slider) return RunUnlock(areaId, false);
        camera->MoveCamera(area->slider->node->WorldPosition(), 0.5f, [areaId] { RunUnlock(areaId, false); });
    } else if (GlobalVariable::GameState() == GameState::MainSceneMode) {
        Debug::LogErrorFormat("此高端区已经解锁 或是 不存在这个ID的高端区  请检查！！！{0}", areaId);
    } else {
        S().bought.push_back(areaId);
    }
}

void MapUnlock::RunUnlock(int32_t areaId, bool unlockByLevel)
{
    Area* area = S().locked.Find(areaId);
    if (!area || area->isOpening) return;
    area->isOpening = true;
    if (area->slider) area->slider->HideGroups();
    SendServerUnlockTerrain(*area->data, unlockByLevel);
    for (MapGrid* cell : CellsOf(*area->data)) {
        cell->sealLockId = 0;
        cell->SetStatus(cell->deadLandData ? MapGridState::UnlockButDead : MapGridState::UnlockAndCured);
    }
    S().Run(PlayAnimation(areaId));
}

void MapUnlock::UnlockMapGrid(Point point)
{
    MapGrid* cell = MapMgr::GetMapGridData(point);
    if (!cell || !cell->sealLock) return Debug::LogFormat("{0} MapGrid is null", point.ToString());
    VFXMgr::RemoveSealLockForestVFX(point);
    auto* cover = dynamic_cast<SealLock*>(cell->sealLock.Get());
    cover->Dissolve([point] { MapLayers::Get().sealLockMap->SetTileAt(point, nullptr, TileMap::Neighbours::Stay); });
}
