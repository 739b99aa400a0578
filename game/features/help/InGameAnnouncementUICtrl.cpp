#include "game/features/help/InGameAnnouncementUICtrl.h"

#include "game/features/help/AnnouncementModel.h"
#include "game/features/help/FAQView.h"

COMPONENT(InGameAnnouncementUICtrl)

namespace {

struct State {
    bool firstTimeShow = true;
};
PerGame<State> S;

}  // namespace

bool InGameAnnouncementUICtrl::FirstTimeShow() { return S().firstTimeShow; }

void InGameAnnouncementUICtrl::OnCreate()
{
    closeButton->click.Add(this, &InGameAnnouncementUICtrl::OnCloseButtonClick);
}

void InGameAnnouncementUICtrl::OnShow()
{
    UIBase::OnShow();
    announcements->Show(AnnouncementModel::AnnouncementDataList());
}

void InGameAnnouncementUICtrl::OnCloseButtonClick()
{
    Hide();
    S().firstTimeShow = false;
    if (auto call = std::exchange(callback, nullptr)) call();
}
