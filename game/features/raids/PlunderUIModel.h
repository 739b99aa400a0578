#pragma once
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "game/features/squads/LineUpCandidates.h"

namespace GameProto {
class Plunder_army_data;
}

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
    static void ReturnToLobby();                                // once the island stands again

    // ---- the search for an opponent. Each asks the server; once an opponent is found, the player pays and the raid
    // begins. When that fails, the player is told and pays nothing.
    static void SearchOpponent(std::function<void()> failed);  // for the lobby, which shows the search by itself
    static void SetSearchSeen();  // the lobby has shown its search for long enough: an answer counts at once
    static void CancelSearch();   // only the lobby's
    static void TakeRevenge(int32_t enemy);

    // During a raid: looks for another opponent while the player looks around. Calls arrived on the new island. False,
    // and no search, when the player cannot pay.
    static bool SearchNextOpponent(std::function<void()> arrived);
    struct Price {
        int32_t currency, amount;
    };
    static Price NextOpponentPrice();

    // One that was cut off after it had begun comes first: the player goes on, or the server settles it.
    static bool MustChoose();
    static engine::Event<>& Event_CutOffRaidFirst();  // whoever hears it asks him
    static void CancelAbnormalRestore();

    // ---- storage
    static void LoadDataFromServer(const GameProto::Plunder_army_data& data);
    static void LoadPlunderFromLocalCache();
    static void SavePlunderCacheData();
};
