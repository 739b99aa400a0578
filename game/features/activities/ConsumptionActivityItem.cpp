#include "game/features/activities/ConsumptionActivityItem.h"

#include <game_data.pb.h>

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ConsumptionActivityItem, engine::VeliskWrapContentItem, choiceButton, enterButton, choiceButtonImage, lightImage,
       timeBGImage, enterRedDot, animationTransform, activityNameText, timeText, canvasGroup1)

constexpr Vec2 closedSize{375, 614}, openSize{1066, 614};
constexpr Color normolColor = Color::Hex(0xF2F3E4), endSoonColor = Color::Hex(0xFF6161);

void ConsumptionActivityItem::Created()
{
    for (Button* button : {choiceButton, enterButton}) {
        button->click.Add(this, [this] { Event_ActivityConsumptionButtonClick.Raise(*this); });
    }
    AnimMgr::PlayRotateAnimation(lightImage, {0, 0, -359}, 10, -1, engine::Turn::Added);
}

void ConsumptionActivityItem::Show(ActivityTaskUIModel::Activity activity)
{
    data = std::move(activity);
    activityNameText->SetText(ActivityTaskUIModel::GetString(*data).name);
    choiceButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(ActivityKind::Of(data->data->activity_type()).picture);
    enterRedDot->SetActive(ActivityTaskUIModel::ResidentActivityRedDotState(*data));
    InitUIAnimation();
}

void ConsumptionActivityItem::Update()
{
    constexpr int32_t soon = 4 * 3600;
    bool isCounting = data && TimerMgr::IsTimerOpen(data->activtyLifeTimer);
    timeBGImage->SetActive(isCounting);
    if (!isCounting) return;
    int32_t left = TimerMgr::GetRemainTimeToInt(data->activtyLifeTimer);
    timeText->SetText(SharedTexts::GetShieldTimeStr(left));
    timeText->SetColor(left < soon ? endSoonColor : normolColor);
}

void ConsumptionActivityItem::Play(Vec2 size, float alpha)
{
    Tweens::Kill(animationTransform);
    Tweens::Kill(canvasGroup1);
    Tweens::To(animationTransform, engine::Size, size, 0.3f);
    Tweens::To(canvasGroup1, Alpha, alpha, 0.2f);
}

void ConsumptionActivityItem::PlayImageAnimationEnter() { Play(openSize, 0); }

void ConsumptionActivityItem::PlayImageAnimationOut()
{
    enterRedDot->SetActive(ActivityTaskUIModel::ResidentActivityRedDotState(*data));  // the free draw may be used up
    Play(closedSize, 1);
}

void ConsumptionActivityItem::InitUIAnimation()
{
    Tweens::Kill(animationTransform);
    Tweens::Kill(canvasGroup1);
    animationTransform->area->SetSize(closedSize);
    canvasGroup1->alpha = 1;
}
