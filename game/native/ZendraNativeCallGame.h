#pragma once
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/native/ZendraGameCallNative.h"

// How the device's system reaches the game: it calls by name and with one text, on the main thread. So arrive the ends
// of what ZendraGameCallNative has begun, and links from outside to a panel.
class ZendraNativeCallGame : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    static void Call(std::string_view method, const std::string& text = {});
    // For those who wait for such a call, as the store's answers to a payment.
    static engine::Event<const std::string&>& On(const std::string& method);

    static engine::Event<>& Event_ThirdpartyFailed();

    // The sign-in that Call will tell about.
    static void ExpectSignIn(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type);
};
