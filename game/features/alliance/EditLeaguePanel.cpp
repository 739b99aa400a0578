#include "game/features/alliance/EditLeaguePanel.h"

#include "engine/ui/RichText.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/UIAnimation.h"

FIELDS(EditLeaguePanel, LeagueForm, closeButton, modifyButton, nameText)

void EditLeaguePanel::Created()
{
    LeagueForm::Created();
    LeagueModel::SetEditForm(node);
    closeButton->click.Add(this, [this] { HideUIAnimation(node); });
    modifyButton->click.Add(this, [this] {
        HideUIAnimation(node);
        LeagueModel::ModifyLeagueInfo();
    });
}

LeagueBaseData& EditLeaguePanel::Data() { return LeagueModel::EditLeaguePanelData(); }

void EditLeaguePanel::ShowUI()
{
    constexpr int32_t cannotBeChangedText = 25600001;
    nameText->SetText(Format("{0}<color=#7D5526><size=15>{1}</size></color>",
                             engine::RichText::Escape(Data().leagueName), L10NMgr::GetText(cannotBeChangedText)));
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    RefreshForm();
}
