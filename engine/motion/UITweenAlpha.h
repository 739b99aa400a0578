#pragma once
#include <vector>

#include "engine/motion/UITweenBase.h"
#include "engine/scene/Fields.h"

namespace engine {

class Drawing;

// Lets pictures fade in and out: a sign that blinks, a highlight on what can be tapped.
//     spr shine 0 1 sprite=glow class=UITweenAlpha start=0.2 end=0.8
class UITweenAlpha : public UITweenBase {
public:
    void Enabled() override;
    void Disabled() override;

    float FIELD(start) = 0, FIELD(end) = 0;
    bool FIELD(includeChildren) = true;

private:
    std::vector<Drawing*> Targets() const;
};

}  // namespace engine
