#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "game/features/squads/LineUpCandidates.h"

struct BossAttack;
namespace GameProto {
class Alliance_boss_level_response;
}

// Whom the player sends against the alliance's bosses, and what the next attack costs. The line-up stays from one fight
// to the next, and from one start to the next.
class LeagueBossReadyModel {
public:
    // ---- the line-up. It is restored from what was saved whenever a dragon comes or goes.
    static void InitData();
    static engine::Event<>& Event_LineUpRenewed();
    static const LineUp& BattleLineUpList();
    static const LineUpCandidates& Candidates();
    static void ShowMonsterTypeData(MonsterType type);
    static bool Join(const LineUpDragon& dragon);  // false when there is no place left
    static void OnCancelLineUp(const LineUpDragon& dragon);

    // ---- attacks. The first of each day is free.
    static void LoadDataFromServer(const GameProto::Alliance_boss_level_response& reply);
    static int32_t AttackCount();
    static int32_t GetCostDiamondCount();
    static int32_t AttackRefreshTime();  // the timer until the next is free
    // Pays for an attack on the boss that LeagueBossUIModel has chosen, and calls fight once the server lets the player
    // begin. When something is missing, the player is told.
    static void Attack(std::function<void()> fight);
    // The server may have let the player begin, and he has not heard so, or was elsewhere by then. Then this attack is
    // paid for and waits for him.
    static void KeepForLater(const BossAttack& attack);

    static void LoadPlunderFromLocalCache();
    static void SaveLeagueData();
};
