#include "game/ui/UIBase.h"

#include "game/ui/UIAnimation.h"
#include "game/ui/UIMgr.h"

COMPONENT(UIBase)
ACTIONS(UIBase, Hide, ShrinkAway)

void UIBase::Show() { UIMgr::ShowUI(this); }

void UIBase::OnShow()
{
    Event_Show.Raise();
    if (grows) PlayUIAnimation(grows.Get(), UIAnimationEnum::Appear).SetMaskEnable(darkens);
}

void UIBase::OnBecameTopCauseByOtherUIClose() { Event_BecameTopCauseByOtherUIClose.Raise(); }

void UIBase::OnHide() { Event_Hide.Raise(); }

bool UIBase::GoBack() { return PressWayBack(*node); }

bool UIBase::PressWayBack(const Node& window)
{
    bool hasWayBack = false;
    Button* wayBack = nullptr;  // a button with `escape`, which may lead back within the window, goes before the cross
    for (Button* button : window.GetAllWithin<Button>(Node::Hidden::Skip)) {
        const std::string& name = button->node->Name();
        const bool leadsBack = button->escape || UIMgr::HasWord(name, "close") || UIMgr::HasWord(name, "cancel") ||
                               UIMgr::HasWord(name, "no");
        if (!leadsBack) continue;
        hasWayBack = true;
        if ((!wayBack || button->escape > wayBack->escape) && button->IsWithinReach()) wayBack = button;
    }
    if (wayBack) wayBack->Click();
    return hasWayBack;
}

void UIBase::Hide() { UIMgr::HideUI(this); }

void UIBase::ShrinkAway() { grows ? HideWith(grows.Get()) : Hide(); }

void UIBase::HideWith(Node* frame)
{
    isLeaving = true;
    PlayUIAnimation(frame, UIAnimationEnum::Hide).OnUIComplete([this] { Hide(); });
}

const std::string& UIBase::ObjectName() const { return node->Name(); }

UIBase* UIBase::PreviousUI() const { return UIMgr::Neighbour(this, -1); }

UIBase* UIBase::NextUI() const { return UIMgr::Neighbour(this, 1); }
