#include "game/map/widgets/ObjectWidget.h"

#include "game/core/SceneObjectPool.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"

FIELDS(ObjectWidget, Component, lift, unit)

namespace {
struct State {
    Dict<std::string, std::unique_ptr<SceneObjectPool>> pools;  // by their templates
};
PerGame<State> S;
}  // namespace

ObjectWidget* ObjectWidget::Take(MapObject& object, const std::string& templateName)
{
    auto& pool = S().pools[templateName];
    if (!pool) pool = std::make_unique<SceneObjectPool>(templateName);
    auto* widget = pool->GetInstance()->Get<ObjectWidget>();
    widget->pool = pool.get();
    widget->object = &object;
    if (widget->unit > 0) widget->node->SetScale(widget->unit);
    widget->LateUpdate();
    return widget;
}

void ObjectWidget::LateUpdate()
{
    if (!object) return Hide();
    node->SetPosition(object->TipPosition() + Vec3(0, lift, 0));
    if (unit == 0) node->SetScale(CameraGestureMgr::Instance()->SignScale());
    Refresh();
}

void ObjectWidget::Hide() { pool->RecycleInstance(node); }
