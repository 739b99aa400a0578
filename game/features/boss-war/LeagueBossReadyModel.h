#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "game/features/squads/LineUpCandidates.h"

struct BossAttack;
namespace GameProto {
class Alliance_boss_level_response;
}

// The player's attacks on the alliance's bosses: the line-up of dragons, the price, and the request that begins a
// fight. The line-up is kept for the next fight, also when the program ends.
class LeagueBossReadyModel {
public:
    // ---- the line-up. It is rebuilt from the saved one whenever a dragon joins or leaves the island.
    static void InitData();
    static inline engine::GameEvent<> Event_RefreshBattleAndDefensiveUI;
    static const LineUp& BattleLineUpList();
    static const LineUpCandidates& Candidates();
    static bool ShowBattleRedDot();  // the line-up has a free place, and the island a dragon for it
    static void ShowMonsterTypeData(MonsterType type);
    static bool Join(const LineUpDragon& dragon);  // false when there is no place left
    static void OnCancelLineUp(const LineUpDragon& dragon);

    // ---- attacks. The first one in each round of bosses is free.
    static void LoadDataFromServer(const GameProto::Alliance_boss_level_response& reply);
    static int32_t AttackCount();          // in this round
    static int32_t GetCostDiamondCount();  // gems for the next attack
    static int32_t AttackRefreshTime();    // id of the timer that runs until the next free attack
    // Pays for an attack on LeagueBossUIModel::Chosen, and calls fight once the server lets the player begin. If he has
    // left the island by then, the attack is kept for later. A player with too few gems is taken to the shop.
    static void Attack(std::function<void()> fight);
    // Remembers an attack that the player has requested but not begun, because the reply was lost or he had left the
    // island. If the server has agreed to the attack, his next fight against that boss uses it and costs nothing.
    static void KeepForLater(const BossAttack& attack);

    static void LoadPlunderFromLocalCache();
    static void SaveLeagueData();
};
