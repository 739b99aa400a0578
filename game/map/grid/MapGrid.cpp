#include "game/map/grid/MapGrid.h"

#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SpriteView.h"
#include "game/map/entities/MapObject.h"
#include "game/map/saves/SaveInTime.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapRows.h"

using engine::Node;
using engine::Ref;

void MapGrid::SetStatus(MapGridState next)
{
    MapGridState last = std::exchange(status, next);
    if (next == MapGridState::UnlockAndCured) curPurificationValue = 0;  // healing begins anew when it darkens
    if (Event_GameRuningMapGridStatusChanged) Event_GameRuningMapGridStatusChanged(*this, last, next);
    SaveInTime::UpdateMapGridTable(*this);

    for (const Ref<MapObject>& object : {wall, vegetation, entity}) {
        if (!object) continue;
        switch (next) {
            case MapGridState::UnlockAndCured:
                object->DisplayAsUnLockAndCured();
                break;
            case MapGridState::UnlockButDead:
                object->DisplayAsUnlockButDead(deadLandData, false);
                break;
            case MapGridState::Locked:
                // One over several cells hides with its first.
                if (object == entity && object->StaticPos() != point) break;
                object->DisplayAsLock();
                break;
        }
    }
    if (next == MapGridState::UnlockAndCured) deadLandData = nullptr;
}

void MapGrid::SetCurPurificationValue(int32_t value)
{
    curPurificationValue = value;
    SaveInTime::UpdateMapGridTable(*this);
    if (!deadLandData || value < deadLandData->pureNeed1) return;
    VFXMgr::PlayDeadLandCuredVFX(*this);
    SetStatus(MapGridState::UnlockAndCured);
}

void MapGrid::SetVegetation(MapObject* ground)
{
    vegetation = ground;
    if (!ground) return;
    ground->hue = vegetationHue;
    ground->SetVegetationId(vegetationId);
}

// ---- sinking and rising

void MapGrid::PlayMoveAnimationY(float time, bool isActive)
{
    if (!vegetation || !sealLock) return;
    if (!resting) {
        if (isActive) return;
        resting = Heights{vegetation->node->Position().y, sealLock->node->Position().y};
    }
    constexpr float depth = 3;
    for (auto [object, height, layer] : {std::tuple(vegetation.Get(), resting->vegetation, "Ground"),
                                         std::tuple(sealLock.Get(), resting->sealLock, "Cloud")}) {
        object->node->SetActive(isActive);
        DoAnimation(*object, isActive ? height : height - depth, time, layer);
    }
}

void MapGrid::DoAnimation(MapObject& object, float endPosY, float time, std::string_view sortingLayer)
{
    auto pictures = object.node->GetAllWithin<engine::SpriteView>();
    engine::Tweens::To(object.node, engine::Position.y, endPosY, time)
        .OnComplete(&object, [pictures, layer = engine::SortingLayers().Number(sortingLayer)] {
            for (auto* picture : pictures) picture->SetSortingLayer(layer);
        });
}
