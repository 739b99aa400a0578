#include "game/features/alliance/EditLeagueIconPanel.h"

#include "game/features/alliance/LeagueIconItem.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/UIAnimation.h"

FIELDS(EditLeagueIconPanel, Component, closeButton, iconList)

void EditLeagueIconPanel::Created()
{
    closeButton->click.Add(this, [this] { HideUIAnimation(node); });
    iconList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<LeagueIconItem>()->Event_OnIconClick.Add(this, [this](int32_t index) {
            HideUIAnimation(node);
            callback(index);
        });
    });
    iconList->Rows<LeagueIconItem>(
        [](LeagueIconItem& row, int32_t index) { row.SetData(LeagueModel::IconList()[size_t(index)]); });
}

void EditLeagueIconPanel::ShowUI(int32_t index, std::function<void(int32_t)> chosen)
{
    callback = std::move(chosen);
    LeagueModel::SelectIcon(index);
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    iconList->RefreshWrapContent(int32_t(LeagueModel::IconList().size()), true);
}
