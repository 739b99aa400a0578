#include "engine/motion/UITweenPosition.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"

namespace engine {

FIELDS(UITweenPosition, UITweenBase, start, end, isLocal)

void UITweenPosition::Enabled()
{
    Play(Tweens::To(node, isLocal ? Position : WorldPosition, end, duration).From(start), ChooseDelay());
}

void UITweenPosition::Disabled() { Tweens::Kill(node); }

}  // namespace engine
