#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"
#include "game/purse/CommonRewardData.h"

namespace GameProto {
class Boss_level_data;
}

enum class LeagueWarProgressState { Null, Wait, Start, Over };
enum class BattleType { LegueBoss, PlunderBattle };

// A war that line-ups fight by themselves: for a minute against the boss of the alliance, or an arena challenge against
// another player's dragons until one side has nobody left. There is one at a time.
class LeagueWarModel {
public:
    static constexpr float WAR_TIME = 60;  // seconds against a boss
    static constexpr int32_t Max_Speed = 2;

    // ---- the boss, as the server has it when it lets the player attack
    static void SetBossLevelData(const GameProto::Boss_level_data& boss, int32_t gems);  // that this attack has cost
    static int32_t LevelId();
    static int32_t BossId();  // of its kind
    static int64_t BossRemainLife();
    static float BOSSProgress();  // of its life, from 0 to 1
    static std::string BOSSProgressString();
    static std::vector<CommonRewardData> GetBossReward(int32_t level);  // drawn anew each time

    // ---- its course
    static void StartLeagueBossWar(const LineUp& attackers);
    static void StartPlunderBossWar(const LineUp& attackers, const LineUp& defenders,
                                    const SquadFight::Strength& defence);
    static void AbnormalDisconnectionInit();  // ends it without telling
    static void Update();
    static LeagueWarProgressState State();  // of waiting are also the moments after the last blow
    static BattleType Type();
    static float ProgressTimer();  // seconds that are left
    static int32_t StarMount();    // of the last one

    static int32_t AddSpeedIndex();  // how many times as fast it goes; the player's choice outlasts the war
    static void SetAddSpeedIndex(int32_t speed);
    static void AddSpeed();

    static engine::Event<int32_t, BattleType>& Event_LeagueWarOver();  // the boss's kind, and what war it was
};
