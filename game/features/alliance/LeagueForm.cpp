#include "game/features/alliance/LeagueForm.h"

#include "game/core/SharedTexts.h"
#include "game/features/alliance/EditLeagueConditionPanel.h"
#include "game/features/alliance/EditLeagueIconPanel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/ChooseLanguageUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"

FIELDS(LeagueForm, Component, leagueIcon, trophyIcon, iconButton, conditionButton, applyButton, conditionValue,
       applyText, noticeInput, languageButton, languageFlag, languageText, editLeagueIconPanel,
       editLeagueConditionPanel)

void LeagueForm::Created()
{
    noticeInput->filter = SharedTexts::OnValidateInput;
    noticeInput->changed.Add(this, [this](const std::string& text) { Data().announcement = text; });
    iconButton->click.Add(this, [this] {
        editLeagueIconPanel->ShowUI(Data().icon, [this](int32_t index) {
            Data().icon = index;
            leagueIcon->sprite = SharedLooks::GetLeagueIcon(index);
        });
    });
    conditionButton->click.Add(this, [this] {
        editLeagueConditionPanel->ShowUI(LeagueModel::GetConditionIndex(Data()), [this](int32_t index) {
            const LeagueConditionItemData& chosen = LeagueModel::ConditionList()[size_t(index)];
            Data().conditionType = chosen.conditionType;
            Data().conditionValue = chosen.conditionValue;
            RefreshCondition();
        });
    });
    applyButton->click.Add(this, [this] {
        Data().needApply = !Data().needApply;
        RefreshCondition();
    });
    languageButton->click.Add(this, [this] {
        auto chosen = [this](LanguageTypeEnum language) {
            Data().language = language;
            RefreshLanguage();
        };
        ChooseLanguageUI::Open(LanguageChoose::CreateLeague, Alive(this, chosen));
    });
}

void LeagueForm::RefreshForm()
{
    HideUIAnimation(editLeagueIconPanel->node);
    HideUIAnimation(editLeagueConditionPanel->node);
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(Data().icon);
    noticeInput->SetText(Data().announcement);
    RefreshCondition();
    RefreshLanguage();
}

void LeagueForm::RefreshCondition()
{
    constexpr int32_t leaderApprovesText = 25600003, noApprovalText = 25600004;
    trophyIcon->SetActive(Data().conditionValue != 0);
    conditionValue->SetText(LeagueModel::ConditionOf(Data()));
    applyText->SetText(Data().needApply ? leaderApprovesText : noApprovalText);
}

void LeagueForm::RefreshLanguage()
{
    languageFlag->sprite = SharedLooks::GetCountryIcon(Data().language);
    languageText->SetText(L10NMgr::GetCountryName(Data().language));
}
