#pragma once

class MapObject;

// Tells two quick touches of the same thing from two single ones.
class DoubleClickMgr {
public:
    static void DoubleClick(MapObject& tagert);  // the finger went down on it
};
