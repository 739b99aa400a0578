#pragma once
#include "engine/core/Event.h"

// Saves the map of a chapter or festival while it is played. The server does not know such a map, but it knows what the
// player got there. If an old map came back after the game was killed, the player could collect the same things twice.
// So the map is saved whenever the player's gold, stone or gems change, and once a minute as well.
class LandKeeper {
public:
    static void Update();  // once a frame

    // Saves the map now. Call it after giving or taking something there. Does nothing on the island and in raids.
    static void Save();
    // Completes at once what is still going on, such as merges, flying orbs and deaths, so that the saved map and the
    // tasks include the results. Works on every map. In chapters and festivals it also sets off all purifiers on living
    // land.
    static void Settle();
    // Settle, then Save: for when the player leaves the map.
    static void SettleAndSave();

    static inline engine::GameEvent<> Event_SaveAllData;  // asks for the full save, which covers all features
};
