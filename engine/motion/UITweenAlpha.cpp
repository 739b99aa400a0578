#include "engine/motion/UITweenAlpha.h"

#include "engine/motion/Tweens.h"
#include "engine/scene/SpriteView.h"
#include "engine/ui/Image.h"

namespace engine {

COMPONENT(UITweenAlpha)

std::vector<Drawing*> UITweenAlpha::Targets() const
{
    std::vector<Drawing*> all;
    auto isPicture = [](const Drawing* one) {
        return dynamic_cast<const Image*>(one) || dynamic_cast<const SpriteView*>(one);
    };
    for (Drawing* one : node->GetAllWithin<Drawing>()) {
        if (isPicture(one) && (includeChildren || one->node == node)) all.push_back(one);
    }
    return all;
}

void UITweenAlpha::Enabled()
{
    const float wait = ChooseDelay();
    for (Drawing* one : Targets()) Play(Tweens::To(one, Alpha, end, duration).From(start), wait);
}

void UITweenAlpha::Disabled()
{
    for (Drawing* one : Targets()) Tweens::Kill(one);
}

}  // namespace engine
