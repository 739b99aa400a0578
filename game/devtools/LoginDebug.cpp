#include <game_data.pb.h>

#include "engine/assets/Json.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/proto/Codec.h"

using namespace GameProto;

// Lets a tester sign in with any account of an outside platform, as if that platform had confirmed it. Part of the
// developer console. The server checks the account as always.
class LoginDebug : public Component {
public:
    void Created() override;

    // Raised after such a sign-in, with the platform and the written account. Nothing listens to it yet.
    static inline GameEvent<Platform_type, std::string> Event_LoginDebugClick;

private:
    void OnLoginButtonClick();

    DropDown* FIELD(loginTypeDropDown);
    InputField* FIELD(loginMarkInputField);
    Button* FIELD(loginButton);
};
COMPONENT(LoginDebug)

namespace {

constexpr std::pair<const char*, Platform_type> channels[] = {
    {"官方", PLATFORM_TYPE_WECHAT},
    {"华为", PLATFORM_TYPE_HUAWEI},
    {"小米", PLATFORM_TYPE_XIAOMI},
    {"应用宝QQ", PLATFORM_TYPE_MYAPP_QQ},
    {"应用宝微信", PLATFORM_TYPE_MYAPP_WECHAT},
    {"OPPO", PLATFORM_TYPE_OPPO},
    {"VIVO", PLATFORM_TYPE_VIVO},
    {"360", PLATFORM_TYPE_APP360},
    {"BiliBili", PLATFORM_TYPE_BILIBILI},
    {"九游", PLATFORM_TYPE_JIUYOU},
    {"4399", PLATFORM_TYPE_4399},
    {"魅族", PLATFORM_TYPE_MEIZU},
    {"联想", PLATFORM_TYPE_LENOVO},
    {"三星", PLATFORM_TYPE_SAMSUNG},
    {"BlueStack", PLATFORM_TYPE_BLUESTACKS},
    {"TapTap", PLATFORM_TYPE_TAPTAP},
    {"好游快爆", PLATFORM_TYPE_HYKB},
};

}  // namespace

void LoginDebug::Created()
{
    std::vector<std::string> names;
    for (const auto& [name, platform] : channels) names.push_back(name);
    loginTypeDropDown->SetOptions(std::move(names));
    loginTypeDropDown->changed.Add(this, [](int32_t index) {
        Debug::LogFormat("调试登录平台索引 ： {0}", index);
        Debug::Log("调试登录平台Platform_type ： " + Codec::ShortName(channels[index].second));
    });
    loginButton->click.Add(this, &LoginDebug::OnLoginButtonClick);
}

void LoginDebug::OnLoginButtonClick()
{
    node->SetActive(false);
    Platform_type platform = channels[loginTypeDropDown->Value()].second;
    std::string mark = loginMarkInputField->Text();
    ZendraNativeCallGame::LatestSignIn() = {ThirdPartyAuthorizationPurpose::RegisterOrLogin, platform};
    engine::Json account = engine::Json::Object({{"id", mark}, {"url", ""}, {"name", ""}});
    ZendraNativeCallGame::Call("ThirdpartyAuthorizeSucceed", account.ToText());
    Event_LoginDebugClick().Raise(platform, mark);
}
