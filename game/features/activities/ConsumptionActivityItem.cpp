#include "game/features/activities/ConsumptionActivityItem.h"

#include <game_data.pb.h>

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ConsumptionActivityItem, engine::VeliskWrapContentItem, choiceButton, enterButton, choiceButtonImage, lightImage,
       timeBGImage, enterRedDot, enterButtonArrowImage, animationTransform, leftTransform, rightTransform,
       activityPanel, activityNameText, timeText, canvasGroup1, canvasGroup2)

constexpr Vec2 narrowSize{375, 614}, wideSize{1066, 614};
constexpr float turnTime = 0.2f;  // seconds that the arrow turns before the card grows or shrinks
constexpr Color normolColor = Color::Hex(0xF2F3E4), endSoonColor = Color::Hex(0xFF6161);

void ConsumptionActivityItem::Created()
{
    for (Button* button : {choiceButton, enterButton}) {
        button->click.Add(this, [this] { Event_ActivityConsumptionButtonClick.Raise(*this); });
    }
    AnimMgr::PlayRotateAnimation(lightImage, {0, 0, -359}, 10, -1, engine::RotationMode::Added);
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

void ConsumptionActivityItem::InitUIAnimation()
{
    for (Node* moved : {node, enterButtonArrowImage, animationTransform}) Tweens::Kill(moved);
    for (Group* face : {canvasGroup1, canvasGroup2}) Tweens::Kill(face);
    isExpand = enterButton->escape = false;
    canvasGroup1->interactable = true;
    canvasGroup1->alpha = 1;
    canvasGroup2->alpha = 0;
    enterButtonArrowImage->SetAngles({});
    animationTransform->area->SetPivot({0.5f, 0.5f});
    animationTransform->area->SetAnchored({0, 4.5f});
    animationTransform->area->SetSize(narrowSize);
}

void ConsumptionActivityItem::PlayImageAnimationEnter(ConsumptionAStartDer der, float offset)
{
    // For a card on the left, in the middle and on the right: the x in view at which the wide card fills the page.
    constexpr float places[] = {198, 541, 894};
    InitUIAnimation();
    isExpand = enterButton->escape = true;  // the arrow now leads back
    canvasGroup1->interactable = false;
    enterRedDot->SetActive(false);
    originalPostion = node->area->Anchored().x;
    // The pivot is 0, 0.5 or 1, so that the card grows away from its side of the page.
    animationTransform->area->SetPivot({float(der) / 2, 0.5f}, engine::Area::Keep::Place);

    Tweens::To(enterButtonArrowImage, engine::RotationMode::Full, 180, turnTime);
    Tweens::To(node, Anchored.x, std::abs(offset) + places[size_t(der)], 0.3f).Delay(turnTime);
    Tweens::To(canvasGroup1, Alpha, 0, 0.2f).Delay(turnTime);
    Tweens::To(canvasGroup2, Alpha, 1, 0.3f).Delay(turnTime + 0.15f);
    Tweens::To(animationTransform, engine::Size, wideSize, 0.2f).Delay(turnTime);
}

void ConsumptionActivityItem::PlayImageAnimationOut(std::function<void()> animationOver)
{
    Tweens::To(enterButtonArrowImage, engine::RotationMode::Full, 0, turnTime);
    Tweens::To(canvasGroup1, Alpha, 1, 0.3f).Delay(turnTime);
    Tweens::To(canvasGroup2, Alpha, 0, 0.2f).Delay(turnTime);
    Tweens::To(node, Anchored.x, originalPostion, 0.3f).Delay(turnTime);
    Tweens::To(animationTransform, engine::Size, narrowSize, 0.3f).Delay(turnTime).OnComplete(std::move(animationOver));
}
