#pragma once
#include <cstdint>
#include <vector>

#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/map/grid/Point.h"

// What raids have done to the player's own island: who came while he was away, and which cells have become dark.
class PlunderInitialPromptUIModel {
public:
    static void LoadDataFromServer(const GameProto::Plunder_data& data);

    // ---- raids of which the player has not been told yet
    static bool ShowPlunderInitialPromptUI();
    static void TellOfRaids();  // opens the window, but only on the player's own island
    static const std::vector<PlunderHistory>& BothPlunderDic();  // these raids, six at most
    static void MarkAsShown(size_t count);                       // the first `count` of them

    static const std::vector<Point>& PointList();  // the dark cells
    static bool ClearPlunderMapGrid(Point cell);   // for a cell that the player has cured; false if it was not dark
};
