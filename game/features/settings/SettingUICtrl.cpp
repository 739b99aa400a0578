#include <game_data.pb.h>

#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/Timer.h"
#include "game/features/settings/SettingModel.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// A row of the settings: a switch and, for some settings, a button that explains it.
class SettingItem : public Component {
public:
    void Created() override;
    void Enabled() override;

    Event<SettingItem&> Event_ShowSettingItemTip;

    SettingLeftItemType FIELD(itemType);
    Label *FIELD(itemTitleText), *FIELD(itemONText), *FIELD(itemOFFText);
    Image *FIELD(swichButtonBackGroundImage), *FIELD(swichButtonValueImage);
    Button *FIELD(swichButton), *FIELD(helpButton);

private:
    void OnSwichButtonClick();
    void RefshSwichButtonColor();
};
COMPONENT(SettingItem)

namespace {

// The switch's colours and the knob's position when on and when off. The knob hides the text of the other state.
struct SwitchLook {
    Color track, knob, word;
    Vec2 place;
};
constexpr SwitchLook whenOn{Color::Hex(0x3B4B22), Color::Hex(0x86A15C), Color::Hex(0xB3DD5A), {-27.5f, -1.7f}};
constexpr SwitchLook whenOff{Color::Hex(0x7D5728), Color::Hex(0xBCA485), Color::Hex(0xDECFB8), {27.5f, -1.7f}};

}  // namespace

void SettingItem::Created()
{
    swichButton->click.Add(this, &SettingItem::OnSwichButtonClick);
    helpButton->click.Add(this, [this] { Event_ShowSettingItemTip.Raise(*this); });
}

void SettingItem::Enabled()
{
    const SettingLeftItemData& item = SettingModel::SettingItemDict().At(itemType);
    itemTitleText->SetText(item.titleContext);
    itemONText->SetText(item.onNameContex);
    itemOFFText->SetText(item.offNameContex);
    helpButton->node->SetActive(item.isHelp);
    RefshSwichButtonColor();
}

void SettingItem::OnSwichButtonClick()
{
    constexpr int32_t forVipLevel = 27800014;
    const int32_t needed = SettingModel::SettingItemDict().At(itemType).fromVipLevel;
    if (PlayerData::VipLevel() < needed) {
        Debug::Log("VIP等级不足 无法启用此功能！！！");
        return AnimMgr::PlayThirdLevelTip(forVipLevel, needed);
    }
    SettingModel::SetOn(itemType, !SettingModel::IsOn(itemType));
    RefshSwichButtonColor();
}

void SettingItem::RefshSwichButtonColor()
{
    const SwitchLook& look = SettingModel::IsOn(itemType) ? whenOn : whenOff;
    swichButtonBackGroundImage->SetColor(look.track);
    swichButtonValueImage->SetColor(look.knob);
    itemONText->SetColor(look.word);
    Anchored.set(*swichButtonValueImage->node, look.place);
}

// The window of settings, with buttons to rate the game, to write to its support, to restore purchases, to bind the
// account and to sign out.
class SettingUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    Button *FIELD(rateButton), *FIELD(contactUsButton), *FIELD(restoreButton), *FIELD(signOutButton);
    Button *FIELD(bindButton), *FIELD(closeButton), *FIELD(helpTipCloseButton);
    Group* FIELD(helpTipTransfrom);
    Label* FIELD(helpTipText);
    Node* FIELD(bindTipPanel);

private:
    void OnSignOutButtonClick();
    void ShowAccountButtons() { bindButton->node->SetActive(!LoginUIModel::IsThirdpartyAccount()); }
    void EventShowSettingItemTip(const SettingItem& row);

    DelayAction delayHideHelpAction;
};
COMPONENT(SettingUICtrl)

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
