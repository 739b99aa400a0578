#include "engine/motion/Tweens.h"
#include "engine/motion/UITweenBase.h"
#include "engine/scene/Fields.h"

namespace engine {

// Lets its node move to and fro: an arrow that points, a boat that rocks.
//     img arrow 0 80 40 40 sprite=arrow class=UITweenPosition start=0,80,0 end=0,96,0 isLocal=true ease=InOutSine
class UITweenPosition : public UITweenBase {
public:
    void Enabled() override;
    void Disabled() override { Tweens::Kill(node); }

    Vec3 FIELD(start), FIELD(end);
    bool FIELD(isLocal) = false;  // start and end are relative to the parent; otherwise places in the world
};
COMPONENT(UITweenPosition)

void UITweenPosition::Enabled()
{
    Play(Tweens::To(node, isLocal ? Position : WorldPosition, end, duration).From(start), ChooseDelay());
}

}  // namespace engine
