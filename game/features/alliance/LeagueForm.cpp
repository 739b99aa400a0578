#include "game/features/alliance/LeagueForm.h"

#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/ChooseLanguageUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"

// A row of EditLeagueIconPanel: a badge that the alliance can choose.
class LeagueIconItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void SetData(const LeagueIconItemData& data);

    Event<int32_t> Event_OnIconClick;

private:
    Button* FIELD(itemButton);
    Image* FIELD(leagueIcon);
    Node *FIELD(selected), *FIELD(selectedMark);
};
COMPONENT(LeagueIconItem)

void LeagueIconItem::Created()
{
    itemButton->click.Add(this, [this] { Event_OnIconClick.Raise(Index()); });
}

void LeagueIconItem::SetData(const LeagueIconItemData& data)
{
    leagueIcon->sprite = data.sprite;
    selected->SetActive(data.isSelected);
    selectedMark->SetActive(data.isSelected);
}

// The dialog in which a founder or leader chooses the alliance's badge.
class EditLeagueIconPanel : public Component {
public:
    void Created() override;
    void ShowUI(int32_t index, std::function<void(int32_t)> chosen);

private:
    Button* FIELD(closeButton);
    ListView* FIELD(iconList);
    std::function<void(int32_t)> callback;
};
COMPONENT(EditLeagueIconPanel)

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

// A row of EditLeagueConditionPanel: a condition for joining, such as a number of trophies.
class LeagueConditionItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void SetData(const LeagueConditionItemData& data);

    Event<int32_t> Event_OnItemClick;

private:
    Button* FIELD(itemButton);
    Image* FIELD(trophyIcon);
    Label* FIELD(describeText);
    Node* FIELD(selectedMark);
};
COMPONENT(LeagueConditionItem)

void LeagueConditionItem::Created()
{
    itemButton->click.Add(this, [this] { Event_OnItemClick.Raise(Index()); });
}

void LeagueConditionItem::SetData(const LeagueConditionItemData& data)
{
    trophyIcon->node->SetActive(data.conditionValue > 0);
    describeText->SetText(data.describe);
    selectedMark->SetActive(data.isSelected);
}

// The dialog in which a founder or leader chooses who may join the alliance.
class EditLeagueConditionPanel : public Component {
public:
    void Created() override;
    void ShowUI(int32_t index, std::function<void(int32_t)> chosen);

private:
    Button* FIELD(closeButton);
    ListView* FIELD(conditionList);
    std::function<void(int32_t)> callback;
};
COMPONENT(EditLeagueConditionPanel)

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

COMPONENT(LeagueForm)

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
