#pragma once

class MapObject;

// Recognizes double taps: two quick touches of the same object.
class DoubleClickMgr {
public:
    static void DoubleClick(MapObject& target);  // called when a finger goes down on the object
};
