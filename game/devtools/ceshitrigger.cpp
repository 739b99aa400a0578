#include "engine/input/Input.h"
#include "engine/Names.h"
#include "engine/scene/HitBox.h"

// Looks up in each frame what lies below the pointer, to try what that costs. The result is not used.
// ./play --panel ceshitrigger
class ceshitrigger : public Component {
public:
    void Update() override;
};
COMPONENT(ceshitrigger)

void ceshitrigger::Update()
{
    for (const Camera* camera : Camera::All()) engine::Pick(*camera, engine::Input::PointerPlace());
}
