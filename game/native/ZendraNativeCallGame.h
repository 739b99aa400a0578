#pragma once
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/native/ZendraGameCallNative.h"

// Receives calls of the device's system, on the main thread. A call has a name and a text. Calls bring the results of
// what ZendraGameCallNative has started, and links from outside the game that open a panel.
class ZendraNativeCallGame : public engine::Component {
public:
    void Created() override;

    static void Call(std::string_view method, const std::string& text = {});
    // The event for calls of this name, such as the store's answers to a payment.
    static engine::Event<const std::string&>& On(const std::string& method);

    // Whether links are ignored. The game ignores them for the rest of the run once it has resumed a chapter.
    static bool AreLinksBlocked();
    static void SetBlockDeepLink(bool block);

    // The latest sign-in with an outside platform.
    struct SignIn {
        ThirdPartyAuthorizationPurpose purpose{};
        GameProto::Platform_type type{};
        bool isUnderWay = false;  // the player is away in another program
    };
    static SignIn& LatestSignIn();
    static inline engine::GameEvent<> Event_ThirdpartyFailed;
};
