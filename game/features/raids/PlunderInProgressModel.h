#pragma once
#include <string>

#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "game/features/squads/PlunderLineUpData.h"
#include "game/features/squads/SquadFight.h"

class MapObject;
struct MapObjectData;

namespace GameProto {
class Plunder_response;
}

enum class PlunderInProgressUIState {
    ObservationPeriod,         // the player looks around
    SafetyPeriod,              // his dragons collect, and nobody wakes up
    ProbabilityTriggerPeriod,  // from now on every gain may wake the defenders
    BattlePeriod,
    BattleOverPeriod,  // he has won, and takes what is left
};

// One raid: whom it is on, its periods and clocks, the dragons that are sent in, what they collect, and how it is
// settled. There is one at a time. The server settles it once; until it has, the raid is not over.
class PlunderInProgressModel {
public:
    struct Opponent {
        int32_t id = 0, level = 0, trophies = 0;
        std::string name, urlIcon;
        int32_t icon = 0;
        bool isComputer = false;  // nobody's island
        int64_t foundAt = 0;      // seconds of the server's clock
    };

    static void Update();

    // ---- the opponent, as the server has found him
    static bool IsFound(const GameProto::Plunder_response& reply);  // else the log says why nobody was
    static void ParseFromProtobuffData(const GameProto::Plunder_response& found);
    static const Opponent& Enemy();
    static const LineUp& EnemyList();
    static int32_t EnemyPower();
    static int32_t Winnings();  // how many raids the player has won in a row
    static SquadFight::Strength EnemyStrength();
    static int32_t NextCount();  // opponents that were passed over for a price

    // ---- its course
    // On the island that the server has found, from home or from another one. First the player looks around.
    static void BeginRaid(const GameProto::Plunder_response& found, const LineUp& attackers, bool isRevenge);
    static void EnterSafetyPeriod();
    static void EnterBattlePeriod();  // the defenders wake up, whatever period it is
    static void Retreat();
    static void Leave();  // nothing of it is left
    static PlunderInProgressUIState PlunderProgressState();
    static bool MayCollect();
    static void SetPaused(bool paused);  // its clocks, while the player decides something
    static void LookAgain();             // nobody else was found: the time to look around begins anew
    static const LineUp& MonsterList();

    // ---- dragons to be sent in: all that were chosen enter together
    static void AddChoiceMonster(const LineUpDragon& dragon);
    static void RemoveChoiceMonster(const LineUpDragon& dragon);
    static void RemoveAllChoiceMonster();
    static void DragEndPutDownMonster(engine::Vec2 place);

    // ---- what it brings
    static void CollectedAnItem(const MapObjectData& item, int32_t count, MapObject& source);
    static const engine::Dict<int32_t, int32_t>&
    AllCollectData();  // the items by their ids, in the order of their coming
    static float ScoreFormula();
    static int32_t StarMount();
    static int32_t SelfTrophyMount();  // by how much the player's trophies have changed
    static int32_t TrophiesBefore();   // when the last raid began, or was last shown to be over
    static void SetTrophiesBefore(int32_t trophies);

    static void RefreshDataOnDropped();  // it is cut off

    // ---- a fight in the arena is no raid, but is settled like one
    static void BeginChallenge(const GameProto::Plunder_response& found);
    static void SettleChallenge(int32_t stars);

    static engine::Event<PlunderInProgressUIState>& Event_PlunderProgressChange();
    // Seconds that are left, and how much of the present period is over, from 0 to 1.
    static engine::Event<int32_t, float>& Event_UpdatePlunderInProgressUITime();
    static engine::Event<int32_t>& Event_UpdateScore();                     // the stars before it
    static engine::Event<MapObject*, int32_t, int32_t>& Event_Collected();  // from where, what, how many
    static engine::Event<>& Event_Settling();                               // it has ended; the server is asked
};
