#pragma once
#include "engine/Names.h"

struct AvatarData;

// An avatar or a frame that the player can choose, locked until the player has earned it. When the player first looks
// at one that was earned since the login, its lock opens with an animation.
class AvatarChoice : public engine::VeliskWrapContentItem {
public:
    void Disabled() override { opening.Kill(); }

    void SetData(std::shared_ptr<AvatarData> shown, bool isSelected);

    virtual Tween PlayUnlock() = 0;

    Event<const std::shared_ptr<AvatarData>&> Event_OnClick;

    Image* FIELD(iconSelected);
    Image* FIELD(iconLocked);
    Image* FIELD(iconUnlocked);  // shown only while the lock opens

protected:
    void OnItemClick();
    virtual void SetUIShow(bool isUnlocked);
    Sequence OpenLock(float burst);  // burst: the scale to which the open lock grows as it fades

    std::shared_ptr<AvatarData> data;

private:
    Tween opening;
};
