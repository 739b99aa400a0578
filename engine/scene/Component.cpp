#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

namespace engine {

void Component::SetOn(bool on)
{
    if (this->on == on) return;
    this->on = on;
    if (on) {
        Scene::Enable(*this);
    } else {
        Scene::Disable(*this);
    }
}

RoutineHandle Component::Run(Routine routine)
{
    if (node->IsActiveInTree()) return Owner::Run(std::move(routine));
    Log::Warning("No routine starts on \"" + node->Name() + "\", which is hidden");
    return {};
}

}  // namespace engine
