#pragma once
#include "engine/motion/Tween.h"

// Saves the map of a chapter or festival while it is played. The server does not know such a map, but it knows what the
// player got there. If an old map came back after the game was killed, the player could collect the same things twice.
// So the map is saved whenever the player's gold, stone or gems change, and every few seconds besides.
class LandKeeper {
public:
    static void Update();  // once a frame

    // Saves the map now. Call it after giving or taking something there. Does nothing on the island and in raids.
    static void Keep();
    // Ends at once all that is under way on any map, such as merges and flying orbs, and lets tasks count the results.
    static void Settle();
    // Settle, then Keep: for when the player leaves the map.
    static void Leave();

    // Registers a movement whose end changes something on the map, so that Settle can bring that end forward.
    static void MustEnd(engine::Tween movement);
};
