#pragma once
#include "engine/core/Event.h"

struct MapSnapshot;

// Makes a map live: its cells, the land in all its layers, and the objects on it. That takes several frames. Faults in
// what was saved are mended on the way.
class MapBuild {
public:
    static void LoadMapInitialzeData(const MapSnapshot& snapshot);  // takes away the map before it
    static void ClearMap();

    // True from the start of the program until the first map stands, and during every later build.
    static bool IsMapInitialzeLoading();
    static bool IsMapClearing();
    static engine::Event<int32_t, int32_t>& Event_LoadingMapContent();  // cells done, and all
    static engine::Event<>& Event_MapInitialzeLoadFinish();

    static int32_t EffectiveBlocksCount();  // cells of land
};
