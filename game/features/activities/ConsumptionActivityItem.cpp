#include "game/features/activities/ConsumptionActivityItem.h"

#include <game_data.pb.h>

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ConsumptionActivityItem, engine::VeliskWrapContentItem, choiceButton, enterButton, choiceButtonImage, lightImage,
       timeBGImage, enterRedDot, enterButtonArrowImage, animationTransform, activityNameText, timeText, canvasGroup1)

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

void ConsumptionActivityItem::Play(bool opens)
{
    StopTweens();
    const float seconds = opens ? 0.2f : 0.3f;
    Tweens::To(enterButtonArrowImage, engine::Turn::Full, opens ? 180.f : 0, turnTime);
    Tweens::To(animationTransform, engine::Size, opens ? openSize : closedSize, seconds).Delay(turnTime);
    Tweens::To(canvasGroup1, Alpha, opens ? 0 : 1, seconds).Delay(turnTime);
}

void ConsumptionActivityItem::PlayImageAnimationEnter() { Play(true); }

void ConsumptionActivityItem::PlayImageAnimationOut()
{
    enterRedDot->SetActive(ActivityTaskUIModel::ResidentActivityRedDotState(*data));  // the free draw may be used up
    Play(false);
}

void ConsumptionActivityItem::StopTweens()
{
    Tweens::Kill(enterButtonArrowImage);
    Tweens::Kill(animationTransform);
    Tweens::Kill(canvasGroup1);
}

void ConsumptionActivityItem::InitUIAnimation()
{
    StopTweens();
    enterButtonArrowImage->SetAngles({});
    animationTransform->area->SetSize(closedSize);
    canvasGroup1->alpha = 1;
}
