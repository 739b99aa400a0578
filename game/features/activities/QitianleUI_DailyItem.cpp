#include "game/features/activities/QitianleUI_DailyItem.h"

#include "game/features/activities/QitianleModel.h"

FIELDS(QitianleUI_DailyItem, engine::VeliskWrapContentItem, itemButton, bgImage, dailyText, lockMarker, selectMarker,
       redPoint)

using Model = QitianleModel;

void QitianleUI_DailyItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (day <= Model::CurDay()) Event_ItemBeSeletct.Raise(day);
    });
    for (auto* change : {&Model::Event_UpdateTaskProgress(), &Model::Event_StageTagetChange()}) {
        change->Add(this, &QitianleUI_DailyItem::RefreshRedPoint);
    }
}

void QitianleUI_DailyItem::Show(int32_t newDay)
{
    constexpr int32_t dayNumber = 32300001;
    day = newDay;
    bool isLocked = day > Model::CurDay(), isSelected = day == Model::SelectedDay().id;
    dailyText->SetText(dayNumber, day);
    dailyText->node->SetActive(!isLocked);
    lockMarker->SetActive(isLocked);
    selectMarker->SetActive(isSelected);
    const Color color = isSelected ? Color() : Model::Content_BG_ColorA;
    bgImage->SetColor(color);
    dailyText->SetColor(color);
    RefreshRedPoint();
}

void QitianleUI_DailyItem::RefreshRedPoint()
{
    const auto& days = Model::DailyItemList();
    redPoint->SetActive(day > 0 && size_t(day) <= days.size() && days[size_t(day) - 1].HasReward());
}
