#include "game/map/input/TapToMove.h"

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/SceneObjectGestureMgr.h"
#include "game/map/MapRules.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/widgets/MoveTip.h"
#include "game/tables/MapObjectRows.h"

namespace {

struct State {
    Point offsetToAnchor;  // from the cell that was touched to the anchor
};
PerGame<State> S;

// A large object moves so that the part which the player touched comes to lie on the tapped cell.
Point OffsetToAnchor(const MapObject& object, Vec2 touched)
{
    if (object.Area().x < 2 || object.BasicData().detachGrid) return {};
    Point offset = object.StaticPos() - MapCells::GetPointByWorldPos(Vec3(touched));
    // A large object covers two cells each way, but the player may have touched its picture above them.
    return {std::max(offset.x, -1), std::max(offset.y, -1)};
}

void Move(MapObject& object, const MapGrid& tapped)
{
    // Since the player chose the object, its land may have died, or it may have begun to slide.
    if (!object.IsPurified() || !object.isCanBeSelected || FingerMgr::Draging()) return;
    if (tapped.entity || tapped.Status() != MapGridState::UnlockAndCured || !MapRules::Here().CanDrag(tapped.point))
        return;
    MapGrid* anchor = MapCells::GetMapGridData(tapped.point + S().offsetToAnchor);
    if (!anchor) return Debug::LogError("寻找到的格子信息为NUll");
    if (!ObjectDrop::CheckCanBePlace(object, anchor->point)) return;

    object.harvest.CollectInterrupt(true);
    object.foundation.ClearBuilder();
    ObjectDrop::MoveEnd(object, anchor);
    MoveTip::Show(MapCells::GetWorldPosByPoint(tapped.point));
}

}  // namespace

MapObject* TapToMove::ChoiceMoveMapObject()
{
    const Touch& touch = SceneObjectGestureMgr::LastTouch();
    return touch.canSend ? touch.object.Get() : nullptr;
}

void TapToMove::ClickToMoveObject(Vec2 place, MapObject* object)
{
    MapObject* chosen = ChoiceMoveMapObject();
    if (object) {
        S().offsetToAnchor = OffsetToAnchor(*object, place);
    } else if (const MapGrid* tapped = MapCells::GetMapGridData(Vec3(place)); chosen && tapped) {
        Move(*chosen, *tapped);
    }
}
