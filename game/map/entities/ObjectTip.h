#pragma once
#include "engine/core/Owner.h"

class ClickToCollectTip;
enum class SenceTipEnum;
class MapObject;

// The tip over an object that says what can be done with it, such as "Tap me". Which kinds have one, and for which
// players, stands in the tables. Most tips stay only the first time and disappear after some seconds later on.
class ObjectTip {
public:
    explicit ObjectTip(MapObject& object) : object(object) {}

    void ShowMapObjectTip();
    void Show(const std::string& text, SenceTipEnum kind);
    void HideTip();
    void HideTipSoon();  // in five seconds

    // The sign over the magic book, shown until the player taps the book.
    bool ShouldShowGodTip() const { return shouldShowGodTip; }
    void SetShouldShowGodTip(bool shows);

private:
    MapObject& object;
    bool shouldShowGodTip = false;
    engine::Ref<ClickToCollectTip> clickToCollectTip;
};
