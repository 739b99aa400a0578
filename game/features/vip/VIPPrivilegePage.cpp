#include "game/features/vip/VIPPrivilegePage.h"

#include "game/core/PlayerData.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// A line that describes one VIP privilege.
class VIPDesItem : public engine::VeliskWrapContentItem {
public:
    Label* FIELD(desText);
    Node* FIELD(tipImage);  // marks the first line
};
COMPONENT(VIPDesItem)

// One of the gifts that come with a VIP level.
class VIPGiftItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void SetData(const VIPModel::PrivilegeGiftData& gift);

    Event<int32_t> Event_IconButtonClick;  // id of the map object

private:
    CommonItemFrame* FIELD(frame);
    Button* FIELD(iconButton);
    Image* FIELD(iconImage);
    Label* FIELD(mountText);

    VIPModel::PrivilegeGiftData data;
};
COMPONENT(VIPGiftItem)

void VIPGiftItem::Created()
{
    iconButton->click.Add(this, [this] { Event_IconButtonClick.Raise(data.id); });
}

void VIPGiftItem::SetData(const VIPModel::PrivilegeGiftData& gift)
{
    data = gift;
    frame->RefreshUI(gift.id);
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, UISpriteAtlasMgr::LoadSprite(gift.id), {80, 80});
    mountText->SetText(Format("x{0}", gift.mount));
}

COMPONENT(VIPPrivilegePage)

constexpr int32_t vipText = 28200001;
constexpr int32_t privilegesText = 28200017;

void VIPPrivilegePage::Created()
{
    privilegeCloseButton->click.Add(this, [this] { HideUIAnimation(node); });
    vIPPrivilegeLeftBtn->click.Add(this, [this] { Turn(-1); });
    vIPPrivilegeRightBtn->click.Add(this, [this] { Turn(1); });
    desList->Rows<VIPDesItem>([this](VIPDesItem& line, int32_t index) {
        line.tipImage->SetActive(index == 0);
        line.desText->SetText(VIPModel::VIPPrivilegeDesList(privilegeVipLevel).at(size_t(index)));
    });
    giftList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<VIPGiftItem>()->Event_IconButtonClick.Add(this, [](int32_t object) { MapObjectMsgUI::Open(object); });
    });
    giftList->Rows<VIPGiftItem>([this](VIPGiftItem& gift, int32_t index) {
        gift.SetData(VIPModel::VIPPrivilegeGiftList(privilegeVipLevel).at(size_t(index)));
    });
}

void VIPPrivilegePage::Show()
{
    PlayUIAnimation(node, UIAnimationEnum::Appear);
    privilegeVipLevel = PlayerData::VipLevel();
    Turn(0);
}

void VIPPrivilegePage::Turn(int32_t by)
{
    const int32_t last = std::max(VIPModel::MaxVipLevel(), 1);
    privilegeVipLevel = std::clamp(privilegeVipLevel + by, 1, last);
    vIPPrivilegeLeftBtn->node->SetActive(privilegeVipLevel > 1);
    vIPPrivilegeRightBtn->node->SetActive(privilegeVipLevel < last);
    levelImage->sprite = SharedLooks::GetVipSprite(privilegeVipLevel);
    privilegeDesText->SetText(
        Format("{0} {1}{2}", L10NMgr::GetText(vipText), privilegeVipLevel, L10NMgr::GetText(privilegesText)));
    desList->RefreshWrapContent(int32_t(VIPModel::VIPPrivilegeDesList(privilegeVipLevel).size()), true);
    giftList->RefreshWrapContent(int32_t(VIPModel::VIPPrivilegeGiftList(privilegeVipLevel).size()), true);
}
