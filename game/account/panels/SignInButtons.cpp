#include "game/account/panels/SignInButtons.h"

#include <game_data.pb.h>

#include "engine/desktop/Device.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

FIELDS(ThirdpartyButton, Component, button, buttonImage, buttonIcon, buttonText)
FIELDS(SignInButtons, engine::Layout)

namespace {

std::vector<Platform_type> Platforms()
{
    Platform_type channel = ZendraGameCallNative::GetChannelID();
    if (engine::Device::Get().system.starts_with("iOS")) return {PLATFORM_TYPE_APPLE, channel};
    if (channel == PLATFORM_TYPE_MYAPP) return {PLATFORM_TYPE_MYAPP_WECHAT, PLATFORM_TYPE_MYAPP_QQ};
    return {channel};
}

}  // namespace

void ThirdpartyButton::Show(Platform_type platform)
{
    bool isApple = platform == PLATFORM_TYPE_APPLE, isQQ = platform == PLATFORM_TYPE_MYAPP_QQ;
    if (!isApple) {
        buttonImage->sprite = UISpriteAtlasMgr::LoadSprite(isQQ ? "login_button_guest" : "login_button_wechat");
        buttonImage->SetColor(Color::Hex(isQQ ? 0xFFFFFF : 0x41D100));
        buttonText->style = isQQ ? "blue" : "green";
    }
    buttonIcon->sprite = UISpriteAtlasMgr::LoadSprite(isApple ? "icon_apple" : isQQ ? "icon_qq" : "icon_wechat");
    constexpr int32_t wechat = 20300101, qq = 20300102, apple = 20300103;
    buttonText->SetText(isApple ? apple : isQQ ? qq : wechat);
}

void SignInButtons::Created()
{
    for (Platform_type platform : Platforms()) {
        auto* one = Templates::Make("ThirdpartyBtn", node)->Get<ThirdpartyButton>();
        one->Show(platform);
        one->button->click.Add(this, [this, platform] { Event_Chosen.Raise(platform); });
    }
}
