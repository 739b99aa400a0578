#include "game/devtools/ceshitrigger.h"

#include "engine/input/Input.h"
#include "engine/scene/Camera.h"
#include "engine/scene/HitBox.h"

FIELDS(ceshitrigger, Component)

void ceshitrigger::Update()
{
    for (const engine::Camera* camera : engine::Camera::All()) engine::Pick(*camera, engine::Input::PointerPlace());
}
