#include "engine/ui/RichTextCurve.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Announces the festival that is on, with a button that leads there. Each kind of festival has its own page.
class InGameMajorFestivalsAccouncementUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    // The page about a kind of festival, and the panel to which the page's button leads.
    struct Page {
        MonthlyActivityType type;
        Node* section;
        Label* title;
        std::string_view panel;
    };
    const Page* CurrentPage() const;  // null when no festival is on
    void OnConfirm();

    Node *FIELD(gloryActivity), *FIELD(mDActivity), *FIELD(mergeActivity), *FIELD(exchangeActivity);
    Label *FIELD(gloryTitle), *FIELD(gloryDes_1), *FIELD(gloryDes_2);
    Label* FIELD(mergeTitle);
    Label* FIELD(exchangeTitle);
    Button *FIELD(gloryConfirmButton), *FIELD(gloryCloseButton), *FIELD(mergeConfirmButton), *FIELD(mergeCloseButton);
    Button *FIELD(exchangeConfirmButton), *FIELD(exchangeCloseButton);

    std::vector<Page> pages;
};
COMPONENT(InGameMajorFestivalsAccouncementUICtrl)

void InGameMajorFestivalsAccouncementUICtrl::OnCreate()
{
    pages = {
        {MonthlyActivityType::MaojorFestival, gloryActivity, gloryTitle, UIDef::MajorFestivalsUI},
        {MonthlyActivityType::Exchange, exchangeActivity, exchangeTitle, UIDef::ExchangeActivityRewardUI},
        {MonthlyActivityType::Task, mergeActivity, mergeTitle, UIDef::MergeMonsterActivityUI},
    };
    for (Button* button : {gloryConfirmButton, exchangeConfirmButton, mergeConfirmButton}) {
        button->click.Add(this, &InGameMajorFestivalsAccouncementUICtrl::OnConfirm);
    }
    for (Button* button : {gloryCloseButton, exchangeCloseButton, mergeCloseButton}) {
        button->click.Add(this, [this] {
            AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_INGAMEANNOUNCEMENT_CLOSE);
            Hide();
        });
    }
}

const InGameMajorFestivalsAccouncementUICtrl::Page* InGameMajorFestivalsAccouncementUICtrl::CurrentPage() const
{
    for (const Page& page : pages) {
        if (MonthlyActivityModel::GetState(page.type)) return &page;
    }
    return nullptr;
}

void InGameMajorFestivalsAccouncementUICtrl::OnShow()
{
    UIBase::OnShow();
    const Page* current = CurrentPage();
    if (!current) return;
    if (current->type == MonthlyActivityType::MaojorFestival) {
        const int32_t itHasBegun = MajorFestivalsModel::GetTextID(31200001);
        const int32_t scene = MajorFestivalsModel::GetTextID(31200002);
        const int32_t whatToDo = MajorFestivalsModel::GetTextID(31200003);
        gloryTitle->SetText(itHasBegun);
        gloryDes_1->SetText(scene);
        gloryDes_2->SetText(whatToDo);
    }
    mDActivity->SetActive(false);  // the page of a festival that this client does not have
    for (const Page& page : pages) page.section->SetActive(&page == current);
    if (auto* curve = current->title->node->Get<engine::RichTextCurve>()) curve->RefreshWrapText();
}

void InGameMajorFestivalsAccouncementUICtrl::OnConfirm()
{
    const Page* current = CurrentPage();
    if (!current) return;
    // If a fight has begun meanwhile, only this panel closes. The fight itself returns to the island when it ends.
    if (WorldWarMgr::IsOpen()) return Hide();
    UIMgr::BackwardToUI(UIDef::MainUI);  // closes this panel too
    if (current->type == MonthlyActivityType::MaojorFestival) {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_INGAMEANNOUNCEMENT_IN_NOW);
        UIMgr::HideUI(UIDef::MainUI);
    } else {
        PlunderInitialPromptUIModel::TellOfRaids();  // the report may have been closed unread
    }
    UIMgr::ShowUI(current->panel);
}
