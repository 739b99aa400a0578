#pragma once
#include <cstdint>
#include <vector>

#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/map/grid/Point.h"

// What raids mean for the player's own island: who came while he was away, and which cells they left dark.
class PlunderInitialPromptUIModel {
public:
    static void LoadDataFromServer(const GameProto::Plunder_data& data);

    // ---- visitors that the player has not been told of
    static bool ShowPlunderInitialPromptUI();
    static void TellOfThem();                                    // on the player's own island; elsewhere they wait
    static const std::vector<PlunderHistory>& BothPlunderDic();  // six at most
    static void WasShown();

    static const std::vector<Point>& PointList();  // the dark cells
    static bool ClearPlunderMapGrid(Point cell);   // it is cured: false when it was not one of them
};
