#pragma once
#include "engine/motion/Tween.h"

// Off the island only this device knows the land, while the server keeps what it gave. So the land is kept whenever the
// player's purse changes there, and every few seconds besides: whoever kills the game finds nothing that he already
// has, and misses no more than a moment.
class LandKeeper {
public:
    static void Update();
    static void Keep();    // at once, for something there has just been booked
    static void Settle();  // all that is under way there ends at once, and counts for tasks
    static void Leave();   // both

    // A movement that changes something only when it is over: whoever leaves before has it ended at once.
    static void MustEnd(engine::Tween movement);
};
