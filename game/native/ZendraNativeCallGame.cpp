#include "game/native/ZendraNativeCallGame.h"

#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Fields.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/ui/UIMgr.h"

COMPONENT(ZendraNativeCallGame)

namespace {

struct State {
    std::map<std::string, engine::Event<const std::string&>> waiting;
    bool blockDeepLink = false;
    ZendraNativeCallGame::SignIn latestSignIn;
};
engine::PerGame<State> S;

}  // namespace

void ZendraNativeCallGame::Created()
{
    AnalyticsModel::AnalyticsInit();
    UIMgr::SetNativeQuitDialog(ZendraGameCallNative::ShowNativeQuitDialog);
}

void ZendraNativeCallGame::Call(std::string_view method, const std::string& text)
{
    if (method == "NativeLog") Debug::Log("", "NativeLog", text);
    if (method == "QuitApplication") engine::Device::Quit();
    On(std::string(method)).Raise(text);
}

engine::Event<const std::string&>& ZendraNativeCallGame::On(const std::string& method) { return S().waiting[method]; }

bool ZendraNativeCallGame::AreLinksBlocked() { return S().blockDeepLink; }
void ZendraNativeCallGame::SetBlockDeepLink(bool block) { S().blockDeepLink = block; }

ZendraNativeCallGame::SignIn& ZendraNativeCallGame::LatestSignIn() { return S().latestSignIn; }
