#pragma once
#include <functional>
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
    ObservationPeriod,         // the player looks around; he can still leave without a result
    SafetyPeriod,              // his dragons collect items, and the defenders sleep
    ProbabilityTriggerPeriod,  // the defenders wake up soon; each collected item may wake them
    BattlePeriod,
    BattleOverPeriod,  // the player has won and collects what is left
};

// The raid under way: the opponent, the periods with their clocks, the dragons that are sent in, and what they collect.
// There is one raid at a time. When it ends, RaidVerdict asks the server to settle it.
class PlunderInProgressModel {
public:
    struct Opponent {
        int32_t id = 0, level = 0, trophies = 0;
        std::string name, urlIcon;
        int32_t icon = 0;
        bool isComputer = false;  // an island without a player
        int64_t foundAt = 0;      // seconds of the server's clock
    };

    static void Update();

    // ---- the opponent
    static bool IsFound(const GameProto::Plunder_response& reply);  // false without an opponent; the log says why
    // The same for an opponent whom the player has chosen, and who may be online or protected. The player is told.
    static bool CheckOpponentAvailable(const GameProto::Plunder_response& reply);
    static void ParseFromProtobuffData(const GameProto::Plunder_response& found);
    static const Opponent& Enemy();
    static const LineUp& EnemyList();
    static int32_t Winnings();  // how many raids the player has won in a row
    static SquadFight::SideBonuses EnemyBonuses();
    static int32_t NextCount();  // how many opponents the player has paid to skip
    // Asks the server by how much a victory and a defeat here would change the player's trophies.
    static void RequestStakes(std::function<void(int32_t victory, int32_t defeat)> told);

    // ---- the course of the raid
    // Loads the island that the server has found. The player comes from his own island or from another opponent's, and
    // begins by looking around.
    static void BeginRaid(const GameProto::Plunder_response& found, LineUp attackers, bool isRevenge);
    static void EnterSafetyPeriod();
    static void EnterBattlePeriod();  // wakes the defenders at once
    static void SaveResult();  // when the last dragon of a side falls; the fight ends after its death has been shown
    static void Retreat();
    static void Leave();  // when the player goes home: gives him the haul and clears everything
    static PlunderInProgressUIState PlunderProgressState();
    static bool MayCollect();
    static void SetPaused(bool paused);  // stops the clocks while the player decides something
    static void RestartObservation();    // restarts the time to look around after a failed search for another opponent
    // From now on the raid counts as an ordinary one: a player who only looks around meets this opponent again.
    static void EndRevenge();
    static const LineUp& MonsterList();

    // ---- sending dragons in. All selected dragons enter together at the place that the player touches.
    static void AddChoiceMonster(const LineUpDragon& dragon);
    static void RemoveChoiceMonster(const LineUpDragon& dragon);
    static void RemoveAllChoiceMonster();
    static void DragEndPutDownMonster(engine::Vec2 place);  // does nothing while the defenders wake up
    // The place in the line-up of the next dragon that can be sent in; -1 when there is none.
    static int32_t GetPlunderCanOperableMonster();

    // ---- what the raid brings
    static void CollectedAnItem(const MapObjectData& item, int32_t count, MapObject& source);
    static const engine::Dict<int32_t, int32_t>& AllCollectData();  // how many of each item, by its id
    static float ScoreFormula();
    static int32_t StarMount();
    static int32_t SelfTrophyMount();  // by how much the last fight has changed the player's trophies
    static int32_t TrophiesBefore();   // the player's trophies when the last fight began

    static void RefreshDataOnDropped();  // ends the raid because the game ends or is loaded anew

    // ---- duels in the arena. They are no raids, but are settled in the same way.
    static void SettleDuel(int32_t stars);

    static inline engine::GameEvent<PlunderInProgressUIState> Event_PlunderProgressChange;
    // Seconds that are left, and how close the defenders are to the next step of waking up, from 0 to 1. While the
    // player looks around and from the battle on, the latter is 0.
    static inline engine::GameEvent<int32_t, float> Event_UpdatePlunderInProgressUITime;
    static inline engine::GameEvent<int32_t> Event_UpdateScore;  // with the number of stars before the change
    // Passes the source, the item's id and the count.
    static inline engine::GameEvent<MapObject*, int32_t, int32_t> Event_Collected;
    static inline engine::GameEvent<> Event_Settling;  // the raid has ended, and the server is asked for the result
};
