#pragma once
#include "engine/scene/Component.h"
#include "game/features/settings/SettingModel.h"

// Calls players back who have left the game in the background: the device shows them a notice once something is ready.
class NotificationMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Paused(bool paused) override;

    static constexpr int32_t soon = 600;  // seconds, within which a player is taken to come back by themselves

    // Unless the player has switched off this kind of notice.
    static void Announce(SettingLeftItemType kind, int32_t text, int32_t seconds);
};
