#include "game/features/alliance/EditLeagueConditionPanel.h"

#include "game/features/alliance/LeagueConditionItem.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/UIAnimation.h"

FIELDS(EditLeagueConditionPanel, Component, closeButton, conditionList)

void EditLeagueConditionPanel::Created()
{
    closeButton->click.Add(this, [this] { HideUIAnimation(node); });
    conditionList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<LeagueConditionItem>()->Event_OnItemClick.Add(this, [this](int32_t index) {
            HideUIAnimation(node);
            callback(index);
        });
    });
    conditionList->Rows<LeagueConditionItem>(
        [](LeagueConditionItem& row, int32_t index) { row.SetData(LeagueModel::ConditionList()[size_t(index)]); });
}

void EditLeagueConditionPanel::ShowUI(int32_t index, std::function<void(int32_t)> chosen)
{
    callback = std::move(chosen);
    LeagueModel::SelectCondition(index);
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    conditionList->RefreshWrapContent(int32_t(LeagueModel::ConditionList().size()), true);
}
