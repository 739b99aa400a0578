#pragma once
#include <cstdint>

// The wind. From time to time it brings a wave: a few gifts that fly across the map. Every map has a wind of its own,
// and the time until its next wave stands still while the player is on another map.
class LeafMgr {
public:
    static void InitDataFromCache();
    static void SaveWindOutputData();
    static void MapMgrInitializeLoadFinishHandler();  // a map has been built: starts its wind, if it has one

    // Stops the wind of the map in play and forgets its next wave. If that was saved, the next login brings it back.
    static void RemoveWindGameData();
    static void Pause();  // gifts that would come during a pause are lost
    static void Resume();
};
