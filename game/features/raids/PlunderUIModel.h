#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/features/squads/LineUpCandidates.h"

namespace GameProto {
class Plunder_army_data;
class Plunder_response;
}  // namespace GameProto

// What the lobby of raids shows.
enum class PlunderUIEnum {
    PlunderMainUI,
    PlunderBattleUI,     // the line-up for attacks is being edited
    PlunderDefensiveUI,  // that for defence
    PlunderBattleCombatRecordUI,
    PlunderArenaUI,
};

// The player's line-ups for attack and defence, and the way into a raid.
class PlunderUIModel {
public:
    static constexpr int32_t TUTORIAL_ID = 80008888;  // whose island newcomers raid first

    static PlunderUIEnum UiState();
    static void SetUiState(PlunderUIEnum state);

    // ---- line-ups. They are restored from what was saved whenever a dragon comes or goes.
    static void InitData();
    static const LineUp& BattleLineUpList();
    static const LineUp& DefensiveLineUpList();
    static const LineUpCandidates& Candidates();
    static bool ShowBattleRedDot();  // somebody could still join
    static bool ShowDefensiveRedDot();
    static engine::Event<>& Event_RedotRefresh();
    static engine::Event<>& Event_LineUpsRenewed();
    // The one that is being edited; without one nothing happens.
    static const LineUp& GetCurrentLineupData();
    static void ShowMonsterTypeData(MonsterType type);
    static bool Join(const LineUpDragon& dragon);  // false when there is no place left
    static void OnCancelLineUp(const LineUpDragon& dragon);
    static void RefreshLineUpList();  // saves both

    // ---- the way into a raid
    static bool IsFirstRaid();     // a lesson: free, on an island made for it
    static bool IsPaid();          // one that ended with the game goes on for free
    static int32_t PlunderCost();  // in gold
    // Whether somebody can set out. Else the player is told what comes first.
    static bool IsReady();
    static bool HasAttackers();
    static bool CanPay();                                       // or one is free today
    static void AskAboutTheShield(std::function<void()> goOn);  // it ends when the player raids others
    // Pays, leaves the island and begins. False, and nothing is paid, when the server has found nobody or the gold no
    // longer suffices; the player is told.
    static bool EnterPlunderScene(const GameProto::Plunder_response& found, bool useCoin, bool isRevenge);
    static void ReturnToLobby();  // once the island stands again
    static void GiveUpTheLook();  // at who makes way for somebody else: whoever has paid for him gets his gold back

    // One that was cut off after it had begun comes first: the player goes on, or the server settles it.
    static bool MustChoose();
    static engine::Event<>& Event_CutOffRaidFirst();  // whoever hears it asks him
    static void CancelAbnormalRestore();

    // ---- storage
    static void LoadDataFromServer(const GameProto::Plunder_army_data& data);
    static void LoadPlunderFromLocalCache();
    static void SavePlunderCacheData();
};
