#include "game/features/activities/ActivityTaskItem.h"

#include <game_data.pb.h>

#include "engine/scene/Area.h"
#include "game/core/SharedTexts.h"
#include "game/features/activities/ActivityKind.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

FIELDS(ActivityTaskItem, engine::VeliskWrapContentItem, choiceButton, choiceImage, choiceButtonImage, arrowImage,
       redDotImage, timeBGImage, activityNameText, timeText)

namespace {

constexpr Color normolColor = Color::Hex(0xFCCC64), endSoonColor = Color::Hex(0xFF6161);
constexpr int32_t soon = 4 * 3600;                                // seconds
constexpr float arrowIn = 65, arrowOut = 140;                     // x of the arrow before and after it slides out
constexpr float nameLeft = 42, nameOverTime = 18, nameAlone = 2;  // x of the name, and its y with and without a time

std::string NameOf(const ActivityTaskData& activity)
{
    constexpr int32_t giftCode = 32200001;
    if (activity.Id() == ActivityTaskUIModel::REDEEM_ACTIVITY_ID) return L10NMgr::GetText(giftCode);
    return activity.isPersonalityActivity ? L10NMgr::GetText(Words::GiftForYou)
                                          : ActivityTaskUIModel::GetString(activity).name;
}

}  // namespace

void ActivityTaskItem::Created()
{
    choiceButton->click.Add(this, [this] { Event_ActivityTaskChoiceButtonClick.Raise(data); });
}

void ActivityTaskItem::Update()
{
    int32_t left = data ? data->SecondsLeft() : 0;
    redDotImage->SetActive(data && data->showReDot);
    timeBGImage->SetActive(left > 0);
    activityNameText->node->area->SetAnchored({nameLeft, left > 0 ? nameOverTime : nameAlone});
    if (left <= 0) return;
    timeText->SetText(SharedTexts::GetShieldTimeStr(left));
    timeText->SetColor(left < soon ? endSoonColor : normolColor);
}

void ActivityTaskItem::Show(ActivityTaskUIModel::Activity activity, bool isSelected)
{
    data = std::move(activity);
    activityNameText->SetText(NameOf(*data));
    choiceButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(ActivityKind::Of(data->data->activity_type()).picture);
    choiceImage->node->SetActive(isSelected);
    arrowImage->node->SetActive(isSelected);
    // The template's arrow is transparent. It appears here at once, unless PlayCollectAnimation is fading it in.
    if (!Tweens::IsTweening(arrowImage)) arrowImage->SetColor({1, 1, 1, 1});
    Update();
}

void ActivityTaskItem::PlayCollectAnimation()
{
    for (Image* image : {choiceImage, arrowImage}) {
        Tweens::Kill(image);
        image->SetColor({1, 1, 1, 0});
    }
    Tweens::Kill(arrowImage->node);
    Tweens::To(choiceImage, Alpha, 1, 0.3f).Ease(Ease::OutQuad);
    Tweens::To(arrowImage, Alpha, 1, 0.3f).Delay(0.2f).Ease(Ease::OutQuad);
    Tweens::To(arrowImage->node, Anchored.x, arrowOut, 0.3f).From(arrowIn).Delay(0.2f).Ease(Ease::OutQuad);
}
