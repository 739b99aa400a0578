#include "game/features/activities/QitianletUI_TaskItem.h"

#include "engine/ui/TextStyle.h"
#include "game/features/activities/QitianleModel.h"
#include "game/tables/Words.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(QitianletUI_TaskItem, engine::VeliskWrapContentItem, rewardIcon, sliderValue, sliderValueText, sliderDesText,
       rewardCountText, revieveButton, revieveButtonImage, revieveButtonText)

namespace {

constexpr int32_t keepGoing = 32300004, showMe = 32300003;

// How the button looks, by the task's state.
struct Face {
    int32_t text;
    std::string_view sprite, style;
    bool isUsable;
};
constexpr Face faces[] = {
    {keepGoing, "activity_buy_button", "headline", false},
    {showMe, "activity_buy_button", "blue", true},
    {Words::Claim, "qitianle_button_recieve", "green", true},
    {Words::Claimed, "qitianle_button_recieve", "headline", false},
};

}  // namespace

void QitianletUI_TaskItem::Created()
{
    revieveButton->click.Add(this, [this] {
        if (data) Event_RewardRevieve.Raise(*this);
    });
    QitianleModel::Event_UpdateTaskProgress().Add(this, [this] {
        if (data && data->type == Qitianle_TaskType::Online10Min) RefreshItem();
    });
}

void QitianletUI_TaskItem::Show(std::shared_ptr<const QitianleUI_TaskItemData> task)
{
    data = std::move(task);
    RefreshItem();
}

void QitianletUI_TaskItem::RefreshItem()
{
    if (!data) return;
    const Face& face = faces[size_t(data->GetStateIndex())];
    revieveButtonText->SetText(face.text);
    revieveButtonText->style = face.style;
    revieveButtonText->SetColor(engine::TextStyle::Named(face.style).color);
    revieveButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(face.sprite);
    revieveButtonImage->SetColor(face.isUsable ? Color() : QitianleModel::Content_BG_ColorA);
    revieveButton->interactable = face.isUsable;
    sliderDesText->SetText(data->GetDesText());
    sliderValueText->SetText(data->GetSliderValueText());
    sliderValue->SetValueWithOutAnimation(data->GetSliderValue());
    rewardCountText->SetText(Format("x{0}", data->activeReward));
}
