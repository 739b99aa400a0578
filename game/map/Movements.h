#pragma once
#include "engine/motion/Tween.h"

// Movements whose end changes something on the map, such as merges and things that vanish.
class Movements {
public:
    // Registers a movement, so that CompleteAll reaches its end even if the player leaves the map earlier.
    static void MustEnd(engine::Tween movement);
    static void CompleteAll();
};
