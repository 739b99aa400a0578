#include "game/features/settings/SettingItem.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/presentation/AnimMgr.h"

FIELDS(SettingItem, Component, itemType, itemTitleText, itemONText, itemOFFText, swichButtonBackGroundImage,
       swichButtonValueImage, swichButton, helpButton)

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
