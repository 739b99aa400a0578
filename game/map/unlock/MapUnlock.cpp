#include "game/map/unlock/MapUnlock.h"

#include <network.pb.h>

#include "game/audio/SoundMgr.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/tutorial/GuideCommentUICtrl.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/unlock/AreaReports.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/map/unlock/SealLockForest.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIMgr.h"

using Type = MapUnlockDataType;

namespace {

constexpr int32_t landWithFirstPurchaseText = 23800038;

struct Area {
    const MapUnlockData* data;
    Ref<MapUnlockSlider> slider;  // the sign over the area; empty while other areas come first
    bool isOpening = false;
    bool isShown = false;  // the camera has moved to the area
};

struct State : Owner {
    Dict<int32_t, Area> locked{Dict<int32_t, Area>::Freed::Keep};  // in the table's order
    std::optional<Vec3> cameraBefore;                              // where the camera was before it moved to an area
    ComponentPool<MapUnlockSlider> mapUnlockSliderPool{"MapUnlockSlider"};
    Event<int32_t> unLockHighArea;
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

void ShowSlider(Area& area)
{
    area.slider = S().mapUnlockSliderPool.GetInstance();
    if (area.slider) area.slider->InitData(PlaceOf(*area.data), *area.data);
}

// Puts signs over the first three locked areas and over all high-end ones.
void ShowSliders()
{
    int32_t count = 0;
    for (auto& [id, area] : S().locked) {
        const bool isNext = count++ < 3 || MapUnlock::IsHighEnd(id);
        if (isNext && !area.slider && !area.isOpening) ShowSlider(area);
    }
}

void HideSlider(Area& area)
{
    if (!area.slider) return;
    S().mapUnlockSliderPool.RecycleInstance(area.slider.Get());
    area.slider = {};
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

void EndUnlock(int32_t areaId)
{
    LiftMist(areaId);
    S().locked.Remove(areaId);
    ShowSliders();
}

bool AnyShown()
{
    return std::ranges::any_of(S().locked, [](const auto& one) { return one.second.isShown; });
}

bool CanShowOpening() { return UIMgr::IsMapInSight() && !AnyShown(); }

// Shows how the area opens, once no panel hides the map, such as the one in which the player has bought the land. To
// show a high-end area, the camera moves there. It returns after the last of several areas, unless the player has moved
// it meanwhile.
Routine PlayAnimation(int32_t areaId, bool isGift)
{
    // Another panel may follow the one that has closed, as for a new VIP level. So the map has to stay in view for a
    // moment.
    do {
        co_await Until(CanShowOpening);
        co_await Seconds(0.2f);
    } while (!CanShowOpening());
    CameraGestureMgr* camera = CameraGestureMgr::Instance();
    Area& area = S().locked.At(areaId);
    const bool isFar = camera && MapUnlock::IsHighEnd(areaId);
    area.isShown = isFar;
    if (isFar && !S().cameraBefore) S().cameraBefore = camera->CameraPosition();
    if (isGift) AnimMgr::PlaySecondLevelTip(L10NMgr::GetText(landWithFirstPurchaseText));
    const Vec3 place = MapCells::GetWorldPosByPointCenter(PlaceOf(*area.data));
    if (camera) isFar ? camera->MoveCamera(place, 0.5f) : camera->MoveCameraToIncludePosition(place);
    if (isFar) co_await Seconds(0.5f);
    std::vector<Ref<MapGrid>> cells;
    for (MapGrid* cell : CellsOf(*S().locked.At(areaId).data)) cells.push_back(cell);
    for (const Ref<MapGrid>& cell : cells) {
        if (cell) MapUnlock::UnlockMapGrid(cell->point);
        SoundMgr::PlayUnsealTree();
        co_await Seconds(0.1f);
    }
    EndUnlock(areaId);
    if (!isFar) co_return;
    co_await Seconds(1);
    if (AnyShown()) co_return;
    const auto before = std::exchange(S().cameraBefore, {});
    if (!before || CameraGestureMgr::Instance() != camera) co_return;
    if (camera->CameraPosition() == camera->CorrectPosition(place)) camera->MoveCamera(*before, 0.5f);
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
    ShowSliders();
    SpreadMist();
    SealLockForest::SealLockMapGridAddEffectInit();
    for (int32_t id : std::exchange(P().bought, {})) {
        if (S().locked.Contains(id)) UnlockHighEndArea(id);
    }
}

void MapUnlock::ClearUnlock()
{
    S().Renew();
    for (auto& [id, area] : S().locked) HideSlider(area);
    S().locked.Clear();
    S().cameraBefore.reset();
    LiftMist();
    SealLockForest::ClearSealLockMapGridEffect();
}

bool MapUnlock::IsUnlockHighEndArea(int32_t areaId) { return S().locked.Contains(areaId); }
Event<int32_t>& MapUnlock::Event_UnLockHighArea() { return S().unLockHighArea; }

void MapUnlock::UnlockHighEndArea(int32_t areaId)
{
    if (S().locked.Contains(areaId)) {
        AreaReports::Bought(areaId);
        RunUnlock(areaId, false);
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
    HideSlider(*area);
    AreaReports::Opened(*area->data, unlockByLevel);
    SendServerUnlockTerrain(*area->data, unlockByLevel);
    if (area->data->commentReward.size() >= 2 && ZendraGameCallNative::IsRateEnabled()) {
        GuideCommentUICtrl::Open(*area->data);
    }
    for (MapGrid* cell : CellsOf(*area->data)) {
        SealLockForest::ClearUnlockSeallockRelatedData(cell->point);
        cell->sealLockId = 0;
        cell->SetStatus(cell->deadLandData ? MapGridState::UnlockButDead : MapGridState::UnlockAndCured);
    }
    S().unLockHighArea.Raise(areaId);
    const bool isGift = area->data->type == Type::WhateverRechargeOrReachLevel && !unlockByLevel;
    S().Run(PlayAnimation(areaId, isGift));
}

void MapUnlock::GivePresent(const MapUnlockData& area)
{
    ComUtil::AddPlayerData({{area.commentReward.at(0), area.commentReward.at(1)}}, {.isReported = true});
}

void MapUnlock::UnlockMapGrid(Point point)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell || !cell->sealLock) return Debug::LogFormat("{0} MapGrid is null", point.ToString());
    AnimMgr::PlaySeallockObjectDisappearAnimation(cell->sealLock->node, [point] {
        MapLayers::Get().sealLockMap->SetTileAt(point, nullptr, TileMap::Neighbours::Stay);
    });
}
