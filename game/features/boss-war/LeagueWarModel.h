#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"
#include "game/purse/CommonRewardData.h"

class MapObject;
namespace GameProto {
class Boss_level_data;
}

enum class LeagueWarProgressState { Null, Wait, Start, Over };
enum class BattleType { LegueBoss, PlunderBattle };

// An automatic fight of the player's line-up: for a minute against a boss of the alliance, or a duel with another
// player's dragons until one side has nobody left. Only one fight runs at a time.
class LeagueWarModel {
public:
    static constexpr float WAR_TIME = 60;  // seconds against a boss
    static constexpr int32_t Max_Speed = 2;

    // ---- the boss, with the life that the server names when the fight begins
    static void SetBossLevelData(const GameProto::Boss_level_data& boss, int32_t gems);  // gems: the attack's price
    static int32_t LevelId();
    static int32_t BossId();                             // id of the boss's kind
    static bool IsLeagueBoss(const MapObject& fighter);  // he is the boss in the running fight
    static int64_t BossRemainLife();
    static float BOSSProgress();  // the part of its life that is left, from 0 to 1
    static std::string BOSSProgressString();
    static std::vector<CommonRewardData> GetBossReward(int32_t level);  // drawn at random by each call

    // ---- the course of the fight
    static void StartLeagueBossWar(const LineUp& attackers);
    static void StartPlunderBossWar(const LineUp& attackers, const LineUp& defenders,
                                    const SquadFight::SideBonuses& bonuses);
    static void AbnormalDisconnectionInit();  // ends the fight and reports its damage, without Event_LeagueWarOver
    static void Update();
    static LeagueWarProgressState State();  // Wait: until the fighters have entered
    static BattleType Type();
    static int32_t StarMount();    // the stars that the player has won in a duel
    static float ProgressTimer();  // seconds that are left for the fight

    static int32_t AddSpeedIndex();  // 1 or 2 times the usual speed; kept for later fights
    static void SetAddSpeedIndex(int32_t speed);
    static bool HasUnlockedSpeed();  // whether the player's level or VIP level is high enough for faster fights
    static bool AddSpeed();          // switches to the next speed; false if HasUnlockedSpeed() is

    // Passes the boss's kind and the type of the fight.
    static inline engine::GameEvent<int32_t, BattleType> Event_LeagueWarOver;
};
