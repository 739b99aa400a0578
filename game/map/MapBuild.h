#pragma once
#include "engine/core/Event.h"
#include "game/map/MapData.h"

enum class GameState;

// Builds a map from saved data, and clears it again: its cells, the land in all its layers, and the objects on it.
// Building takes several frames, and corrects errors in the saved data.
class MapBuild {
public:
    // The number of the map in play: 0 for the island, else that of the chapter or of the festival's chapter. Loot
    // balls, wind and shops keep separate data for each number. Set it before loading another map.
    static int32_t CurrentChapterIndex();
    static void SetCurrentChapterIndex(int32_t index);

    // Both loaders clear the previous map first.
    static void LoadMapInitialzeData(const MapSnapshot& snapshot);
    // Builds another player's island for a raid. Changes on it are neither reported to the server nor saved.
    // `isHaveLoading`: a loading screen hides the map, and the build takes several frames. Otherwise the map is
    // complete when the call returns.
    static void LoadPlunderData(const MapData::GridList& grid, bool isHaveLoading);
    static void ClearMap();  // also stops a build that is under way
    // Clears the map, and only then changes the game state: clearing reports the last changes of the land by the rules
    // of the old state.
    static void LeaveMapFor(GameState next);

    // True from the start of the program until the first map is built, and during every later build.
    static bool IsMapInitialzeLoading();
    static bool IsMapClearing();
    static bool IsMapUnplayed();  // nobody has played on it yet, so loot balls saved under its number are outdated
    static inline engine::GameEvent<int32_t, int32_t> Event_LoadingMapContent;  // cells built so far, cells in all
    static inline engine::GameEvent<> Event_MapInitialzeLoadFinish;

    static int32_t EffectiveBlocksCount();  // cells of land, without bridges and high-end areas
};
