#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/map/grid/Point.h"

// What raids mean for the player's own island: who came while he was away, which cells they left dark, and the shield
// that keeps others off until he raids himself. And how many raids are free today.
class PlunderInitialPromptUIModel {
public:
    static void LoadDataFromServer(const GameProto::Plunder_data& data);

    static int32_t PlunderFreeTimes();
    static void DelPlunderFreeTimes();  // one of them is used
    static engine::Event<>& Event_FreeTimesChange();

    static float ShieldTimeLeft();  // seconds
    static void BreakTheShield();
    static void SendToAddShieldTime(int32_t id);  // of the shields' table

    // ---- visitors that the player has not been told of
    static bool ShowPlunderInitialPromptUI();
    static const std::vector<PlunderHistory>& BothPlunderDic();  // six at most
    static void WasShown();

    static const std::vector<Point>& PointList();  // the dark cells
    static bool ClearPlunderMapGrid(Point cell);   // it is cured: false when it was not one of them
};
