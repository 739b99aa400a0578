#pragma once
#include <string>

#include "engine/Names.h"

class MapObject;
class TipFly;
struct TipFlyMessage;

// A number on the screen, such as the player's gold. When the player gains some, icons fly to it, and the number
// changes when they arrive.
class Counter : public Component {
public:
    virtual void RefreshValueWithoutAnimation() = 0;
    virtual void RefreshValueWithAnimation() = 0;

    void PlayFlyInAnimationFromMap(const MapObject& mapObject, int32_t changeCount);
    // For a map object that may be gone already: its id, which chooses the icon, and the place where it stood.
    void PlayFlyInAnimationFromMap(int32_t objectId, Vec3 place, int32_t changeCount);
    // In spite of the name, startPos is a place on the user interface.
    void PlayFlyInAnimationFromMap(const std::string& iconName, Vec3 startPos, int32_t changeCount);
    virtual void PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount);

    Node* FIELD(icon);  // where the flying icons land

protected:
    TipFlyMessage Flight(const std::string& iconName, Vec3 startPos, int32_t count);
    virtual Label& Number() const = 0;
    virtual void PlayArrivalSound() const {}
    void RollTo(int32_t value, float seconds);  // counts from the number that is shown to the new one

private:
    void TipFlyCallback(TipFly& arrived);

    Tween roll;
};
