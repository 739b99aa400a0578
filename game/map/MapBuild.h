#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "game/map/MapData.h"

// Makes a map live: its cells, the land in all its layers, and the objects on it. That takes several frames. Faults in
// what was saved are mended on the way.
class MapBuild {
public:
    // Which map is in play, by which loot balls, wind and shops keep their things apart: 0 for the island, a chapter's
    // own number, or that of the large festival's chapter. Who leads the player to another map says so beforehand.
    static int32_t CurrentChapterIndex();
    static void SetCurrentChapterIndex(int32_t index);

    // Both take away the map before them.
    static void LoadMapInitialzeData(const MapSnapshot& snapshot);
    // Somebody else's island, for a raid: the server hears of nothing that happens there, and nothing of it is kept.
    // With a loading screen before it the build takes its time; without one it stands at once.
    static void LoadPlunderData(const MapData::GridList& grid, bool isHaveLoading);
    static void ClearMap();  // a build that is under way ends here

    // Land that nobody has seen yet comes up out of the sea, first where the player looks, and what stands on it
    // springs up. For as long it can be neither seen nor touched.
    static void TerrainRiseAnimation(std::function<void()> callback);

    // True from the start of the program until the first map stands, and during every later build.
    static bool IsMapInitialzeLoading();
    static bool IsMapClearing();
    static bool IsNewMap();  // so nothing floats there yet, whatever did so in an earlier run
    static engine::Event<int32_t, int32_t>& Event_LoadingMapContent();  // cells done, and all
    static engine::Event<>& Event_MapInitialzeLoadFinish();

    static int32_t EffectiveBlocksCount();  // cells of land
};
