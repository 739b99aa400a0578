#include "game/map/input/DragOutline.h"

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"

using engine::Ends;

COMPONENT(DragOutline)

namespace {

struct State {
    ComponentPool<DragOutline> pool{"DragOutline"};
};
PerGame<State, Ends::First> S;

}  // namespace

void DragOutline::InitCell(const Color& color, int32_t order) { Init("selected_outline_square", color, order); }
void DragOutline::InitNoPostion(const Color& color, int32_t order) { Init("selected_outline_circle", color, order); }

void DragOutline::Init(std::string_view sprite, const Color& color, int32_t order)
{
    auto* view = node->GetWithin<SpriteView>();
    view->ClearValues();  // it may have faded away with the last object that it framed
    view->SetSprite(Sprites::Get(sprite));
    view->SetColor(color);
    view->SetOrder(order);
    node->SetScale(1);
}

void DragOutlines::Add(const MapGrid& cell, const Color& color, int32_t order, Node* carrier)
{
    DragOutline* outline = S().pool.GetInstance();
    if (!outline) return;
    outline->node->SetWorldPosition(MapCells::GetWorldPosByPointCenter(cell.point));
    if (carrier) outline->node->SetParent(carrier);
    outline->InitCell(color, order);
    all.push_back(outline);
}

void DragOutlines::AddAround(const MapObject& object)
{
    const MapObjectData& row = object.BasicData();
    Color color = !row.canDrag                          ? DragOutline::NO_MOVE_NO_MERGE
                  : row.canMerge && !object.WasOpened() ? DragOutline::CAN_MOVE_CAN_MERGE
                                                        : DragOutline::CAN_MOVE_NO_MERGE;
    if (!row.detachGrid) {
        for (const MapGrid* cell : object.staticMapGridList) Add(*cell, color, 0, object.node);
        return;
    }
    DragOutline* ring = S().pool.GetInstance();
    if (!ring) return;
    const Node* shadow = object.node->Find("Shadow");
    ring->node->SetParent(object.node, Node::Keep::Local);
    ring->node->SetPosition(shadow ? shadow->Position() : Vec3());
    ring->InitNoPostion(color, 0);
    all.push_back(ring);
}

void DragOutlines::Clear()
{
    for (const Ref<DragOutline>& outline : std::exchange(all, {})) {
        if (outline) S().pool.RecycleInstance(outline.Get());
    }
}
