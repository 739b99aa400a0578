#include "game/features/activities/AllActivityUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/features/activities/ActivityTaskUI.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/CheckActivityPanel.h"
#include "game/features/activities/ConsumptionActivityUI.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterChestUI.h"
#include "game/presentation/PageTab.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(AllActivityUICtrl)

void AllActivityUICtrl::Open(ContentType page, bool locked)
{
    if (auto* window = UIMgr::ShowUI<AllActivityUICtrl>(UIDef::AllActivityUI)) window->RefreshUI(page, locked);
}

void AllActivityUICtrl::OpenActivity(int32_t id)
{
    auto* window = UIMgr::ShowUI<AllActivityUICtrl>(UIDef::AllActivityUI);
    if (!window) return;
    window->RefreshUI(ContentType::ActivityTask, false);
    window->activityTaskContent->ShowActivity(id);
}

std::vector<Component*> AllActivityUICtrl::Pages() const
{
    return {checkActivityContent, activityTaskContent, chapterChestContent, consumptionActivityContent};
}

void AllActivityUICtrl::OnCreate()
{
    for (size_t i = 0; i < tabs.size(); i++) {
        tabs[i]->chosen.Add(this, [this, i] {
            if (ContentType(i) == ContentType::ConsumptionActivity) ActivityTaskUIModel::MarkResidentsSeen();
            RefreshUI(ContentType(i), showLock);
        });
    }
    CheckActivityModel::Event_LoadGameDataOver().Add(this, &AllActivityUICtrl::RefreshTabs);
    CheckActivityModel::Event_CheckableRewardCountChanged().Add(this, &AllActivityUICtrl::RefreshTabs);
    ChapterChestModel::Event_StateChange().Add(this, &AllActivityUICtrl::RefreshTabs);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, &AllActivityUICtrl::RefreshTabs);
    for (auto* end : {&ActivityTaskUIModel::Event_OneActivityTimeOver(), &ActivityTaskUIModel::Event_StopActivity()}) {
        end->Add(this, [this](int32_t, ActivityUIType) { RefreshTabs(); });
    }
}

void AllActivityUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshUI(ContentType::ActivityTask, false);
}

void AllActivityUICtrl::RefreshTabs()
{
    constexpr int32_t checkIn = 28900001, gifts = 28900012;
    auto tab = [this](ContentType page) { return tabs.at(size_t(page)); };
    tab(ContentType::CheckActivity)->SetTitle(CheckActivityModel::IsNovice() ? gifts : checkIn);
    tab(ContentType::CheckActivity)->redPoint->SetActive(CheckActivityModel::CheckableRewardCount() > 0);
    bool isListOpen = activityTaskContent->node->IsActive();
    bool isNews = ActivityTaskUIModel::HaveActivity() || ActivityTaskUIModel::GetActivityShowMount() > 0;
    tab(ContentType::ActivityTask)->redPoint->SetActive(!isListOpen && isNews);
    tab(ContentType::ChapterChest)->redPoint->SetActive(ChapterChestModel::HasUnlockableChest());
    tab(ContentType::ConsumptionActivity)->redPoint->SetActive(ActivityTaskUIModel::ShowLottryRedDot());
}

void AllActivityUICtrl::RefreshUI(ContentType page, bool locked)
{
    showLock = locked;
    AnalyticsModel::UserDefineEvent(SelfEvent::WeekCard_Click_Label);
    const std::vector<Component*> pages = Pages();
    for (size_t i = 0; i < pages.size(); i++) {
        tabs[i]->SetSelected(i == size_t(page));
        tabs[i]->SetLocked(locked && i != size_t(page));
        pages[i]->node->SetActive(i == size_t(page));
    }
    if (page == ContentType::CheckActivity) checkActivityContent->ShowUI();
    if (page == ContentType::ActivityTask) activityTaskContent->Init();
    if (page == ContentType::ChapterChest) chapterChestContent->ShowUI();
    if (page == ContentType::ConsumptionActivity) consumptionActivityContent->ShowUI();
    RefreshTabs();
}
