#include "game/features/settings/SettingUICtrl.h"

#include <game_data.pb.h>

#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/settings/SettingItem.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(SettingUICtrl, UIBase, titleText, rateButton, contactUsButton, restoreButton, signOutButton, bindButton,
       bindTipPanel, closeButton, helpTipTransfrom, helpTipCloseButton, helpTipText)

void SettingUICtrl::OnCreate()
{
    for (SettingItem* row : node->GetAllWithin<SettingItem>()) {
        row->Event_ShowSettingItemTip.Add(this, [this](const SettingItem& shown) { EventShowSettingItemTip(shown); });
    }
    closeButton->click.Add(this, [this] {
        Debug::Log("关闭UI页面");
        Hide();
    });
    rateButton->click.Add(this, [] {
        Debug::Log("评论按钮点击");
        AnalyticsModel::UserDefineEvent(SelfEvent::SET_CLICK_RATE);
        ZendraGameCallNative::GoToRate();
    });
    contactUsButton->click.Add(this, [] {
        Debug::Log("联系我们按钮点击 -- >> 调用后台的邮件发送！！");
        AnalyticsModel::UserDefineEvent(SelfEvent::SET_CLICK_CONTACT_US);
        UIMgr::ShowUI(UIDef::SendMailUI);
    });
    restoreButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::RestorePurchaseUI); });
    signOutButton->click.Add(this, &SettingUICtrl::OnSignOutButtonClick);
    bindButton->click.Add(this, [this] { bindTipPanel->SetActive(true); });
    LoginUIModel::Event_BindThirdpartySucceed().Add(this, [this](GameProto::Platform_type) { ShowAccountButtons(); });
    helpTipCloseButton->click.Add(this, [this] {
        if (!Tweens::IsTweening(helpTipTransfrom)) helpTipTransfrom->node->SetActive(false);
    });
}

void SettingUICtrl::OnShow()
{
    UIBase::OnShow();
    helpTipTransfrom->node->SetActive(false);
    rateButton->node->SetActive(ZendraGameCallNative::IsRateEnabled());
    bindTipPanel->SetActive(false);
    ShowAccountButtons();
}

void SettingUICtrl::ShowAccountButtons() { bindButton->node->SetActive(!LoginUIModel::IsThirdpartyAccount()); }

void SettingUICtrl::OnSignOutButtonClick()
{
    Debug::Log("点击注销按钮");
    LoginUIModel::SignOut();
    PlayerProfile::ClearAccountData();
    ZendraGameCallNative::Logout();
}

// ---- the tip beside a row

void SettingUICtrl::EventShowSettingItemTip(const SettingItem& row)
{
    if (Tweens::IsTweening(helpTipTransfrom)) return;
    helpTipText->SetText(SettingModel::SettingItemDict().At(row.itemType).helpContext);
    Node* tip = helpTipTransfrom->node;
    tip->SetWorldPosition(row.helpButton->node->ToWorld({20, 0, 0}));
    tip->SetActive(true);
    Tweens::Kill(tip);
    tip->SetScale(0);
    Tweens::To(tip, Scale, 1, 0.3f);
    Tweens::To(helpTipTransfrom, Alpha, 1, 0.3f).From(0);
    Timer::Remove(delayHideHelpAction);
    delayHideHelpAction = Timer::AddDelayFunc(3, Alive(this, [this] { helpTipTransfrom->node->SetActive(false); }));
}
