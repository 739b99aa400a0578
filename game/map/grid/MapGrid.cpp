#include "game/map/grid/MapGrid.h"

#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "game/map/entities/MapObject.h"
#include "game/map/saves/SaveInTime.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapRows.h"

using engine::Ref;

void MapGrid::SetStatus(MapGridState next)
{
    MapGridState last = std::exchange(status, next);
    if (next == MapGridState::UnlockAndCured) curPurificationValue = 0;  // the next cure starts from zero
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
                // An object that covers several cells is hidden when its anchor cell is locked.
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

void MapGrid::PlayMoveAnimationY(float time)
{
    constexpr float depth = 3;
    for (const Ref<MapObject>& piece : {vegetation, wall}) {
        if (!piece) continue;
        const float rest = piece->node->Position().y;
        engine::Tweens::To(piece->node, engine::Position.y, rest, time).From(rest - depth);
        // The land fades in, because it begins lower on the screen, in front of sea and land that are already visible.
        AnimMgr::FadeTo(*piece, 0, 1, time).Ease(engine::Ease::InQuad);
    }
}
