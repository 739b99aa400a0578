#pragma once
#include "engine/Names.h"

struct AvatarData;

// A face or a frame among those that players choose from, behind its lock until they have earned it. What was earned
// since they last looked opens before their eyes.
class AvatarChoice : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Disabled() override { opening.Kill(); }  // nobody sees it any more

    void SetData(std::shared_ptr<AvatarData> shown, bool isSelected);

    virtual Tween PlayUnlock() = 0;

    Event<const std::shared_ptr<AvatarData>&> Event_OnClick;

    Image* iconSelected = nullptr;
    Image* iconLocked = nullptr;
    Image* iconUnlocked = nullptr;  // only while the lock opens

protected:
    void OnItemClick();
    virtual void SetUIShow(bool isUnlocked);
    Sequence OpenLock(float burst);  // to that size

    std::shared_ptr<AvatarData> data;

private:
    Tween opening;
};
