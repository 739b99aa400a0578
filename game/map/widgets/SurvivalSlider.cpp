#include "engine/Names.h"
#include "game/core/TimeUtil.h"
#include "game/map/entities/MapObject.h"

// The bar over an object with a limited lifetime, and the time that is left. The bar stays empty while that is more
// than the shortest life of this kind of object. Hidden until the lifetime begins, which it does only on cured land.
class SurvivalSlider : public Component {
public:
    void Created() override { node->SetScale(0.014f); }
    void LateUpdate() override;

private:
    VeliskSlider* FIELD(progress);
    Label* FIELD(remainTimeText);
};
COMPONENT(SurvivalSlider)

void SurvivalSlider::LateUpdate()
{
    const auto& mortal = *node->Parent()->Get<MapObject>();
    float left = mortal.life.timer.TimeLeft();
    progress->node->SetActive(left > 0);
    if (left <= 0) return;
    progress->SetValueWithOutAnimation(std::max(mortal.life.Progress(), 0.f));
    remainTimeText->SetText(TimeUtil::ConvertSecondsToDateTimeString(int32_t(left)));
}
