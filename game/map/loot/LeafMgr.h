#pragma once
#include <cstdint>

// The wind, which carries a few gifts across the map from time to time. Every map has its own, and waits for the next
// one where it stopped when it was left.
class LeafMgr {
public:
    static void InitDataFromCache();
    static void SaveWindOutputData();
    static void MapMgrInitializeLoadFinishHandler();  // a map stands, and may have wind

    static void RemoveWindGameData();  // of this map
    static void Pause();               // what would come meanwhile is lost
    static void Resume();
};
