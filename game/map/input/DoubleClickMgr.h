#pragma once

class MapObject;

// Recognizes double taps: two touches of the same object with a short pause between them.
class DoubleClickMgr {
public:
    static void DoubleClick(MapObject& target);  // called when a finger goes down on the object
    static void EndTap();                        // called when a tap on an object ends, and the pause begins
};
