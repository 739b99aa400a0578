#pragma once
#include "engine/core/Event.h"

class MapObject;

// What objects on the map do when they are tapped. Most of them give something, which is the work of TapJob. All other
// kinds are told apart here.
class TapResponse {
public:
    static void ClickInPeriodTimeLiftUp(MapObject& object);
    static engine::Event<>& Event_PortalBeClick();  // the player tapped the portal to the festival

    // Sends a free dragon to the object, to build, fight or harvest there.
    static void DoubleClick(MapObject& object);
    static bool CanDoubleClick(const MapObject& object);
};
