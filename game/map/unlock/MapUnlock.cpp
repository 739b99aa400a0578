#include "game/map/unlock/MapUnlock.h"

#include <network.pb.h>

#include "game/audio/SoundMgr.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/unlock/AreaAnalytics.h"
#include "game/map/unlock/GuideCommentUICtrl.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/map/unlock/SealLockForest.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using Type = MapUnlockDataType;

namespace {

struct Area {
    const MapUnlockData* data;
    // The sign over the area. At first, the first three areas and all high-end ones have signs; each area that has
    // opened gives one to the next.
    Ref<MapUnlockSlider> sign;
    bool isOpening = false;
    bool isBought = false;  // the camera moves to the area before its clouds vanish
};

struct State : Owner {
    Dict<int32_t, Area> locked{Dict<int32_t, Area>::Freed::Keep};  // in the table's order
    ComponentPool<MapUnlockSlider> mapUnlockSliderPool{"MapUnlockSlider"};
};
PerGame<State> S;

struct Player {
    std::vector<int32_t> bought;  // areas that open once the island is loaded
};
PerGame<Player, engine::Ends::WithPlayer> P;

std::vector<MapGrid*> CellsOf(const MapUnlockData& data)
{
    std::vector<MapGrid*> cells;
    for (size_t i = 0; i + 1 < data.area.size(); i += 2) {
        if (MapGrid* cell = MapCells::GetMapGridData(data.area[i], data.area[i + 1])) cells.push_back(cell);
    }
    return cells;
}

Point PlaceOf(const MapUnlockData& data)
{
    const std::vector<int32_t>& place = data.barPos.size() >= 2 ? data.barPos : data.area;
    return {place[0], place[1]};
}

void ShowSign(Area& area)
{
    area.sign = S().mapUnlockSliderPool.GetInstance();
    if (area.sign) area.sign->InitData(PlaceOf(*area.data), *area.data);
}

void ShowNextSign()
{
    for (auto& [id, area] : S().locked) {
        if (!area.sign && !area.isOpening) return ShowSign(area);
    }
}

void HideSign(Area& area)
{
    if (!area.sign) return;
    S().mapUnlockSliderPool.RecycleInstance(area.sign.Get());
    area.sign = {};
}

// Reports an opened area. If a purchase opened it, the server knows already.
void SendServerUnlockTerrain(const MapUnlockData& data, bool unlockByLevel)
{
    bool isKnown =
        data.type == Type::RechargeUnlock || (data.type == Type::WhateverRechargeOrReachLevel && !unlockByLevel);
    if (isKnown) return;
    GameProto::Unlock_foggy_event event;
    event.set_id(uint32_t(data.id));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UNLOCK_FOGGY, &event);
}

// ---- mist over the clouds. A patch of mist goes when one of the areas below it has opened.

Point PlaceOf(const FogData& mist) { return mist.pos.size() < 2 ? Point() : Point(mist.pos[0], mist.pos[1]); }

void SpreadMist()
{
    for (const FogData* mist : TableDataMgr::GetAllFogDatas()) {
        bool isLocked = std::ranges::all_of(mist->area, [](int32_t id) { return S().locked.Contains(id); });
        if (isLocked) VFXMgr::PlaySealLockSmokeVFX(PlaceOf(*mist), MapCells::GetWorldPosByPoint(PlaceOf(*mist)));
    }
}

void LiftMist(std::optional<int32_t> opened = {})
{
    for (const FogData* mist : TableDataMgr::GetAllFogDatas()) {
        bool isOver = !opened || std::ranges::find(mist->area, *opened) != mist->area.end();
        if (isOver) VFXMgr::RemoveSealLockSmokeVFX(PlaceOf(*mist));
    }
}

// Lets the area's land rise out of the sea.
void TerrainRiseAnimation(const MapUnlockData& data)
{
    constexpr float BIG_SCENE_ACTIVITY_TERRAIN_RISE_ANIMATION_TIME = 0.5f;
    for (MapGrid* cell : CellsOf(data)) cell->PlayMoveAnimationY(BIG_SCENE_ACTIVITY_TERRAIN_RISE_ANIMATION_TIME);
}

void DoClearJobAfterUnlockTerrain(int32_t areaId)
{
    LiftMist(areaId);
    S().locked.Remove(areaId);
    ShowNextSign();
}

// Whether the player can now be shown this bought area. Several areas follow one after another.
bool IsNextToShow(int32_t areaId)
{
    for (const auto& [id, area] : S().locked) {
        if (area.isBought) return id == areaId && CameraGestureMgr::IsFree();
    }
    return false;
}

// Removes the clouds one after another. Those of a bought area wait until the player is back from the shop.
Routine PlayAnimation(int32_t areaId)
{
    const MapUnlockData& data = *S().locked.At(areaId).data;
    TerrainRiseAnimation(data);
    if (S().locked.At(areaId).isBought) {
        // First the gifts of a VIP level, which the same purchase may bring, fall where the player has been.
        constexpr float pause = 1, time = 0.5f;
        for (float seen = 0; seen < pause; seen = IsNextToShow(areaId) ? seen + Time::Delta() : 0) co_await NextFrame();
        CameraGestureMgr::Instance()->MoveCamera(MapCells::GetWorldPosByPointCenter(PlaceOf(data)), time);
        co_await Seconds(time);
    }
    for (MapGrid* cell : CellsOf(data)) {
        MapUnlock::UnlockMapGrid(cell->point);
        SoundMgr::PlayUnsealTree();
        co_await Seconds(0.1f);
    }
    DoClearJobAfterUnlockTerrain(areaId);
}

// Opens the areas that were bought while the island was not loaded, once all of its objects are in place.
Routine OpenBoughtAreas()
{
    co_await NextFrame();
    for (int32_t id : std::exchange(P().bought, {})) {
        if (S().locked.Contains(id)) MapUnlock::UnlockHighEndArea(id);
    }
}

}  // namespace

void MapUnlock::MapUnlockInit()
{
    ClearUnlock();
    for (const MapUnlockData* data : TableDataMgr::GetAllMapUnlockDatas()) {
        std::vector<MapGrid*> cells = CellsOf(*data);
        if (data->type == Type::MajorActivityB_ScoreUnlock || cells.empty()) continue;
        if (cells.front()->Status() == MapGridState::Locked) S().locked[data->id] = {data, {}};
    }
    int32_t count = 0;
    for (auto& [id, area] : S().locked) {
        if (count++ < 3 || area.data->IsHighEnd()) ShowSign(area);
    }
    SpreadMist();
    SealLockForest::SealLockMapGridAddEffectInit();
    S().Run(OpenBoughtAreas());
}

void MapUnlock::ClearUnlock()
{
    S().CancelAll();
    for (auto& [id, area] : S().locked) HideSign(area);
    S().locked.Clear();
    LiftMist();
    SealLockForest::ClearSealLockMapGridEffect();
}

bool MapUnlock::IsUnlockHighEndArea(int32_t areaId)
{
    const Area* area = S().locked.Find(areaId);
    return area && !area->isOpening;
}

void MapUnlock::UnlockHighEndArea(int32_t areaId)
{
    if (Area* area = S().locked.Find(areaId)) {
        AreaAnalytics::Bought(areaId);
        area->isBought = true;
        RunUnlock(areaId, false);  // at once, so that nobody can buy the area again
    } else if (OnIsland() && !MapBuild::IsMapInitialzeLoading()) {
        Debug::LogErrorFormat("此高端区已经解锁 或是 不存在这个ID的高端区  请检查！！！{0}", areaId);
    } else {
        P().bought.push_back(areaId);
    }
}

void MapUnlock::RunUnlock(int32_t areaId, bool unlockByLevel)
{
    Area* area = S().locked.Find(areaId);
    if (!area || area->isOpening) return;
    area->isOpening = true;
    HideSign(*area);
    Debug::LogFormat("解锁地块：{0}", areaId);
    AreaAnalytics::Opened(*area->data, unlockByLevel);
    SendServerUnlockTerrain(*area->data, unlockByLevel);
    if (area->data->commentReward.size() >= 2 && ZendraGameCallNative::IsRateEnabled()) {
        GuideCommentUICtrl::Open(*area->data);  // gives the area's present, and asks for a rating of the game
    }
    for (MapGrid* cell : CellsOf(*area->data)) {
        SealLockForest::ClearUnlockSeallockRelatedData(cell->point);
        cell->sealLockId = 0;
        cell->SetStatus(cell->deadLandData ? MapGridState::UnlockButDead : MapGridState::UnlockAndCured);
    }
    Event_UnLockHighArea().RaiseToAll(areaId);
    S().Run(PlayAnimation(areaId));
}

void MapUnlock::GivePresent(const MapUnlockData& area)
{
    ComUtil::AddPlayerData({{area.commentReward.at(0), area.commentReward.at(1)}}, {.tellsServer = true});
}

void MapUnlock::UnlockMapGrid(Point point)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell || !cell->sealLock) return Debug::LogFormat("{0},{1} MapGrid is null", point.x, point.y);
    AnimMgr::PlaySeallockObjectDisappearAnimation(cell->sealLock->node, [point] {
        MapLayers::Get().sealLockMap->SetTileAt(point, nullptr, TileMap::Neighbours::Stay);
    });
}
