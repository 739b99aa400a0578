#pragma once
#include "engine/scene/Component.h"
#include "game/features/settings/SettingModel.h"

// When the player turns to another window, has the device show notices later: once a chest is ready, and before a
// festival ends.
class NotificationMgr : public engine::Component {
public:
    void Focused(bool focused) override;

    // Seconds. Chests that are ready sooner get no notice, because the player is likely to come back by then.
    static constexpr int32_t soon = 600;

    // Shows the text after this many seconds, unless the player has switched off this kind of notice. After `latest`
    // seconds the text is no longer true.
    static void ScheduleNotice(SettingLeftItemType kind, int32_t text, int32_t seconds, int32_t latest = INT32_MAX);
};
