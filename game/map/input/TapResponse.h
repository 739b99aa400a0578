#pragma once
#include "engine/core/Event.h"

class MapObject;

// Reacts when the player taps an object on the map. Most objects give something then, which is the work of TapJob. All
// other objects are handled here.
class TapResponse {
public:
    static void ClickInPeriodTimeLiftUp(MapObject& object);
    static void ClickOrdinary(MapObject& object);  // gives what the object's row in TapEventDataTable says, or bounces
    static inline engine::GameEvent<> Event_PortalBeClick;  // the player tapped the gate to the festival's next island

    // Sends a free dragon to the object, to build, fight or harvest there.
    static void DoubleClick(MapObject& object);
    static bool CanDoubleClick(const MapObject& object);
};
