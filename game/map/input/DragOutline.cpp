#include "game/map/input/DragOutline.h"

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "game/core/ComponentPool.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"

using namespace engine;

FIELDS(DragOutline, Component)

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
    view->sprite = Sprites::Find(sprite);
    view->SetColor(color);
    view->SetOrder(order);
    node->SetScale(1);
}

void DragOutlines::Add(const MapGrid& cell, const Color& color, int32_t order, Node* carrier)
{
    DragOutline* outline = S().pool.GetInstance();
    if (!outline) return;
    outline->node->SetWorldPosition(MapMgr::GetWorldPosByPointCenter(cell.point));
    if (carrier) outline->node->SetParent(carrier);
    outline->InitCell(color, order);
    all.push_back(outline);
}

void DragOutlines::AddRing(Node* carrier, Vec3 place, const Color& color)
{
    DragOutline* outline = S().pool.GetInstance();
    if (!outline) return;
    outline->node->SetParent(carrier, Node::Keep::Local);
    outline->node->SetPosition(place);
    outline->InitNoPostion(color, 0);
    all.push_back(outline);
}

void DragOutlines::Clear()
{
    for (const Ref<DragOutline>& outline : std::exchange(all, {})) {
        if (outline) S().pool.RecycleInstance(outline.Get());
    }
}
