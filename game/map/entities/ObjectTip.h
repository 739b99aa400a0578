#pragma once
#include "engine/core/Owner.h"

class ClickToCollectTip;
enum class SenceTipEnum;
class MapObject;

// Tells over an object what can be done with it. Most kinds explain themselves at length only the first time.
class ObjectTip {
public:
    explicit ObjectTip(MapObject& object) : object(object) {}

    void ShowMapObjectTip();
    void InviteToTap();  // whatever its kind shows otherwise
    void HideTip();

    // The ancient god calls from his book until the player has listened.
    bool ShouldShowGodTip() const { return shouldShowGodTip; }
    void SetShouldShowGodTip(bool shows);

private:
    void Show(const std::string& text, SenceTipEnum kind);

    MapObject& object;
    bool shouldShowGodTip = false;
    engine::Ref<ClickToCollectTip> clickToCollectTip;
};
