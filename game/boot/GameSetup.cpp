#include "game/boot/GameSetup.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "game/core/Debug.h"

using engine::ClassName, engine::NodeLayers, engine::SortingLayers;

namespace {

// An empty template for a panel that has a class but no file in assets/ui yet.
std::optional<std::string> PlainPanel(std::string_view name)
{
    if (!name.ends_with("UI") || !ClassName::Find(name)) return {};
    return "panel " + std::string(name) + " class=" + std::string(name);
}

}  // namespace

void GameSetup::Prepare()
{
    SortingLayers().Set({"Default", "Sea", "Shallows", "Walls", "Ground", "Outline", "Shadow", "Object", "ObjectEffect",
                         "Cloud", "Floating", "MapEffect", "UI", "UIEffect"});
    NodeLayers().Set(
        {"Default", "DragObject", "Cloud", "CollectBall", "UIInGame", "UI", "UIParticle", "BoundaryLimit"});
    Templates::ReadPackaged();
    Templates::SetProvider(PlainPanel);
    Debug::ReadColours();
}
