#include "game/ui/ChooseLanguageUI.h"

#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// A row of ChooseLanguageUI: a language with its flag and name.
class LanguageItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(LanguageTypeEnum type, LanguageChoose choose);

    Event<LanguageTypeEnum> Event_ChooseLanguage;

private:
    LanguageTypeEnum language = LanguageTypeEnum::Chinese;
    Image* FIELD(countryIcon);
    Label* FIELD(countryName);
    Button* FIELD(chooseLanguage);
    Node* FIELD(mask);  // marks the language that the player has chosen for the game
};
COMPONENT(LanguageItem)

void LanguageItem::Created()
{
    chooseLanguage->click.Add(this, [this] { Event_ChooseLanguage.Raise(language); });
}

void LanguageItem::Show(LanguageTypeEnum type, LanguageChoose choose)
{
    language = type;
    countryIcon->sprite = SharedLooks::GetCountryIcon(type);
    countryName->SetText(L10NMgr::GetCountryName(type));
    mask->SetActive(choose == LanguageChoose::Game && type == L10NMgr::SavedLanguageType());
}

COMPONENT(ChooseLanguageUI)

void ChooseLanguageUI::Open(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen)
{
    auto* panel = UIMgr::ShowUI<ChooseLanguageUI>(UIDef::ChooseLanguageUI);
    if (panel) panel->RefreshUI(choose, std::move(chosen));
}

void ChooseLanguageUI::OnCreate()
{
    scrollComponent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<LanguageItem>()->Event_ChooseLanguage.Add(this,
                                                           [this](LanguageTypeEnum type) { ChooseLanguage(type); });
    });
    scrollComponent->Rows<LanguageItem>(
        [this](LanguageItem& row, int32_t index) { row.Show(Languages()[size_t(index)], currentChoose); });
}

const std::vector<LanguageTypeEnum>& ChooseLanguageUI::Languages() const
{
    return currentChoose == LanguageChoose::Game ? L10NMgr::ValidLanguageList() : L10NMgr::AllLanguageList();
}

void ChooseLanguageUI::RefreshUI(LanguageChoose choose, std::function<void(LanguageTypeEnum)> chosen)
{
    currentChoose = choose;
    callback = std::move(chosen);
    constexpr int32_t chooseYourLanguage = 27800068, chooseALanguage = 25800011;
    title->SetText(choose == LanguageChoose::Game ? chooseYourLanguage : chooseALanguage);
    scrollComponent->RefreshWrapContent(int32_t(Languages().size()), false);
}

void ChooseLanguageUI::ChooseLanguage(LanguageTypeEnum type)
{
    if (callback) callback(type);
    Hide();
}
