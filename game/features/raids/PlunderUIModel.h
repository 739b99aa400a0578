#pragma once
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "game/features/squads/LineUpCandidates.h"

namespace GameProto {
class Plunder_army_data;
}

// Which page of the lobby is open.
enum class PlunderUIEnum {
    PlunderMainUI,
    PlunderBattleUI,     // the line-up for attacks
    PlunderDefensiveUI,  // the line-up for defence
    PlunderBattleCombatRecordUI,
    PlunderArenaUI,
};

// The player's line-ups for attack and defence, and the ways into a raid.
class PlunderUIModel {
public:
    static constexpr int32_t TUTORIAL_ID = 80008888;  // the island that each new player raids first

    static PlunderUIEnum UiState();
    static void SetUiState(PlunderUIEnum state);

    // ---- line-ups. They are rebuilt from the saved ones whenever a dragon joins or leaves the island.
    static void InitData();
    static const LineUp& BattleLineUpList();
    static const LineUp& DefensiveLineUpList();
    static const LineUpCandidates& Candidates();
    static bool ShowBattleRedDot();  // the line-up has a free place, and the island a dragon for it
    static bool ShowDefensiveRedDot();
    static inline engine::GameEvent<> Event_RedotRefresh;
    static inline engine::GameEvent<> Event_RefreshBattleAndDefensiveUI;
    // These are about the line-up whose page is open. Without such a page they change nothing.
    static const LineUp& GetCurrentLineupData();
    static void ShowMonsterTypeData(MonsterType type);
    static bool Join(const LineUpDragon& dragon);  // false when there is no place left
    static void OnCancelLineUp(const LineUpDragon& dragon);
    static void RefreshLineUpList();  // saves both line-ups

    // ---- the way into a raid
    static bool IsFirstRaid();     // the first raid is a tutorial: it is free, on an island made for it
    static bool IsPaid();          // a raid that was paid for has been cut off, and goes on for free
    static int32_t PlunderCost();  // in gold
    // Whether the player can set out. If not, he is told why, or asked about a raid that was cut off.
    static bool CheckReady();
    static bool CheckHasAttackers();  // if not, the player is told so
    // Whether the player has the gold or a free raid of the day. If not, he is told so, and the shop opens.
    static bool CheckCanPay();
    // A shield ends when the player attacks others, and a haul is lost if there are too many loot balls on his island.
    // Calls goOn if he agrees, or at once if he loses neither.
    static void AskBeforeFight(std::function<void()> goOn, bool hasHaul);
    static void ReturnToLobby();  // opens the lobby as soon as the island is loaded again

    // ---- the search for an opponent, by the server. Once it has found one, the player pays and the raid begins. When
    // it finds none, he pays nothing.
    // Called by the lobby, which shows the search until the raid begins, the player cancels the search, or `failed` is
    // called.
    static void RequestPlunderData(std::function<void()> failed);
    static void EndMinimumSearchTime();      // the search was visible long enough: the next reply is used at once
    static void CancelSearch();              // drops the search that the lobby has begun
    static bool IsSearching();               // a search that leads from the island into a raid is under way
    static void ForgetOpponent();            // the next search is not for the one whom the player has only looked at
    static void TakeRevenge(int32_t enemy);  // from the history of raids

    // From a raid, while the player looks around: searches for another opponent, and calls arrived on his island.
    // False when the player cannot pay, or when the last search is still under way.
    static bool SearchNextOpponent(std::function<void()> arrived);
    struct Price {
        int32_t currency, amount;
    };
    static Price NextOpponentPrice();

    // True if a raid was cut off after it had begun. The player must continue it or give it up before he can begin
    // another.
    static bool HasUnsettledRaid();
    static void ContinueRaid();
    static void CancelAbnormalRestore();  // gives that raid up: the server settles it as it stands

    // ---- storage
    static void LoadDataFromServer(const GameProto::Plunder_army_data* data);  // null: the line-ups stay
    static void LoadPlunderFromLocalCache();
    static void SavePlunderCacheData();
};
