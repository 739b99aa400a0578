#pragma once
#include "engine/core/Owner.h"

class ClickToCollectTip;
class MapObject;

// Tells over an object what can be done with it. Most kinds explain themselves at length only the first time.
class ObjectTip {
public:
    explicit ObjectTip(MapObject& object) : object(object) {}

    void ShowMapObjectTip();
    void HideTip();

private:
    void Show(const std::string& text);

    MapObject& object;
    engine::Ref<ClickToCollectTip> clickToCollectTip;
};
