#pragma once
#include "engine/core/Event.h"

class MapObject;

// What the things on the map do when they are tapped. Most give something; the kinds with a life of their own are told
// apart here.
class TapResponse {
public:
    static void ClickInPeriodTimeLiftUp(MapObject& object);
    static engine::Event<>& Event_PortalBeClick();  // the way into the festival's own scene

    // Sends a free monster to build, fight or harvest there.
    static void DoubleClick(MapObject& object);
    static bool CanDoubleClick(const MapObject& object);
};
