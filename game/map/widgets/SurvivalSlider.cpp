#include "game/map/widgets/SurvivalSlider.h"

#include "game/core/TimeUtil.h"
#include "game/map/entities/MapObject.h"

FIELDS(SurvivalSlider, Component, progress, remainTimeText)

void SurvivalSlider::Created() { node->SetScale(0.014f); }

void SurvivalSlider::LateUpdate()
{
    const auto& mortal = *node->Parent()->Get<MapObject>();
    float left = mortal.life.timer.TimeLeft();
    progress->node->SetActive(left > 0);
    if (left <= 0) return;
    progress->SetValueWithOutAnimation(std::max(mortal.life.Progress(), 0.f));
    remainTimeText->SetText(TimeUtil::ConvertSecondsToDateTimeString(int32_t(left)));
}
