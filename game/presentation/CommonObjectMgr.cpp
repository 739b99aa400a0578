#include "game/presentation/CommonObjectMgr.h"

#include <algorithm>

#include "game/map/merge/MergePreview.h"
#include "game/presentation/FightingTip.h"
#include "game/presentation/FirstLevelTip.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/SecondlevelTipUI.h"
#include "game/presentation/ThirdLevelTipUI.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(CommonObjectMgr)

namespace {

struct State {
    Ref<CommonObjectMgr> instance;
    std::vector<std::pair<std::string, std::function<void()>>> uiList;  // waiting panels: name, and what opens it
    ComponentPool<FirstLevelTip> firstLevelTipPool{"FirstLevelTip"};
    ComponentPool<FightingTip> fightingTipPool{"FightingTip"};
};
PerGame<State> S;

}  // namespace

void CommonObjectMgr::Created()
{
    S().instance = this;
    getObjectUI->Event_OnGetObjectUIHide.Add(this, [] { ShowFirstOfList(); });
    UIMgr::Event_UIHide().Add(this, [](UIBase* hidden) {
        auto& list = S().uiList;
        if (list.empty() || hidden->Name() != list[0].first) return;
        list.erase(list.begin());
        ShowFirstOfList();
    });
}

ComponentPool<FirstLevelTip>& CommonObjectMgr::FirstLevelTipPool() { return S().firstLevelTipPool; }
ComponentPool<FightingTip>& CommonObjectMgr::FightingTipPool() { return S().fightingTipPool; }
SecondlevelTipUI* CommonObjectMgr::SecondLevelTip() { return S().instance->secondLevelTip; }
ThirdLevelTipUI* CommonObjectMgr::ThirdLevelTip() { return S().instance->thirdLevelTip; }
GetObjectUICtrl* CommonObjectMgr::GetObjectCtrl() { return S().instance->getObjectUI; }
Node* CommonObjectMgr::FirstLevel_Higher() { return S().instance->firstlevel_Higher; }
Node* CommonObjectMgr::FirstLevel_Lower() { return S().instance->firstlevel_Lower; }
Node* CommonObjectMgr::FirstLevel_ScreenSpace() { return S().instance->firstlevel_ScreenSpace; }

void CommonObjectMgr::ClearTip()
{
    ThirdLevelTip()->Clear();
    SecondLevelTip()->Clear();
    GetObjectCtrl()->Clear();
    for (FirstLevelTip* tip : FirstLevelTipPool().GetOutPoolList()) tip->ClearAnimation();
    MergePreview::HideMergeTip();
    S().uiList.clear();
}

// ---- the queue of panels

void CommonObjectMgr::AddUIToList(std::string_view uiName, std::function<void()> open)
{
    if (!open) open = [name = std::string(uiName)] { UIMgr::ShowUI(name); };
    auto& list = S().uiList;
    // VIPLevelUpUI is queued only once, because it shows the player's level at the time it opens.
    bool isQueued = std::ranges::any_of(list, [&](auto& one) { return one.first == uiName; });
    if (!isQueued || uiName != UIDef::VIPLevelUpUI) list.emplace_back(uiName, std::move(open));
    S().instance->Run(ShowUnlessBusy());
}

// Waits a frame, because many callers queue a panel and then show rewards, which must come first.
Routine CommonObjectMgr::ShowUnlessBusy()
{
    co_await engine::NextFrame{};
    const auto& list = S().uiList;
    if (!GetObjectCtrl()->node->IsActive() && !list.empty() && !UIMgr::IsOpen(list[0].first)) ShowFirstOfList();
}

void CommonObjectMgr::RemoveUIToList(std::string_view uiName)
{
    auto& list = S().uiList;
    auto first = std::ranges::find(list, uiName, [](const auto& one) { return std::string_view(one.first); });
    if (first != list.end()) list.erase(first);
}

// The panel stays in the list until it is closed.
void CommonObjectMgr::ShowFirstOfList()
{
    if (S().uiList.empty()) return;
    auto open = S().uiList[0].second;  // a copy, because the panel may add others to the list
    open();
}
