#pragma once
#include <string>

#include "engine/Names.h"

class MapObject;
class TipFly;
struct TipFlyMessage;

// A number on the screen to which the icons of what was gained fly. It changes when they arrive.
class Counter : public Component {
public:
    void Bind(Binder& binder) override;

    virtual void RefreshValueWithoutAnimation() = 0;
    virtual void RefreshValueWithAnimation() = 0;

    void PlayFlyInAnimationFromMap(const MapObject& mapObject, int32_t changeCount);
    // Of an object that may be gone, by its id and where its body was.
    void PlayFlyInAnimationFromMap(int32_t objectId, Vec3 place, int32_t changeCount);
    void PlayFlyInAnimationFromMap(const std::string& iconName, Vec3 startPos, int32_t changeCount);
    virtual void PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount);

    Node* icon = nullptr;  // where they land

protected:
    TipFlyMessage Flight(const std::string& iconName, Vec3 startPos, int32_t count);
    virtual Label& Number() const = 0;
    virtual void PlayArrivalSound() const {}
    virtual void ShowGain() { RefreshValueWithAnimation(); }  // an icon has arrived
    void RollTo(int32_t value, float seconds);                // from what it shows

private:
    void TipFlyCallback(TipFly& arrived);

    Tween roll;
};
