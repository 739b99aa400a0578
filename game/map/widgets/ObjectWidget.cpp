#include "game/map/widgets/ObjectWidget.h"

#include "game/core/SceneObjectPool.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapCamera.h"

COMPONENT(ObjectWidget)

namespace {
struct State {
    Dict<std::string, std::unique_ptr<SceneObjectPool>> pools;  // by their templates
};
PerGame<State> S;
}  // namespace

ObjectWidget* ObjectWidget::Take(MapObject* object, Vec3 place, const std::string& templateName)
{
    auto& pool = S().pools[templateName];
    if (!pool) pool = std::make_unique<SceneObjectPool>(templateName);
    auto* widget = pool->GetInstance()->Get<ObjectWidget>();
    widget->pool = pool.get();
    const std::vector<MapGrid*>& cells = MapCells::MapGrids();  // they are deleted together with the map
    widget->life = object ? engine::Life(object) : engine::Life(cells.empty() ? nullptr : cells[0]);
    widget->object = object;
    widget->place = place;
    if (widget->unit > 0) widget->node->SetScale(widget->unit);
    widget->LateUpdate();
    return widget;
}

void ObjectWidget::LateUpdate()
{
    if (!life.Lasts()) return Hide();
    if (object) place = object->TipPosition() + Vec3(0, lift, 0);
    node->SetPosition(place);
    if (unit == 0) node->SetScale(MapCamera::Instance()->SignScale());
    Refresh();
}

void ObjectWidget::Hide() { pool->RecycleInstance(node); }
