#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Event.h"

class MapObject;
enum class MonsterType : int32_t;
struct MapObjectData;
struct MonsterAttributesData;

// In which of the player's two line-ups for raids a dragon stands.
enum class BiologicalState { None, Battle, Defensive, BattleAndDefensive };

// A dragon that can stand in a line-up, of the player or of an opponent. The line-ups, the cards and the fight share
// one record of it.
class PlunderLineUpData {
public:
    engine::Event<bool> Event_GoToBattleStateChange, Event_IsDieStateChange;  // raised by each Set below

    BiologicalState lineUpState = BiologicalState::None;
    int32_t monsterOnlyId = 0;  // unique id on the player's island; 0 for dragons of other players
    std::string monsterName;
    engine::Ref<MapObject> monsterObject;  // the object that fights for this dragon
    const MapObjectData* objectdata = nullptr;
    const MonsterAttributesData* monsterdata = nullptr;

    MonsterType Type() const;
    int32_t FightingValue() const;

    bool GoToBattle() const { return goToBattle; }  // it has entered the fight
    void SetGoToBattle(bool entered);
    bool IsDie() const { return isDie; }
    void SetIsDie(bool died);

private:
    bool goToBattle = false, isDie = false;
};

using LineUpDragon = std::shared_ptr<PlunderLineUpData>;
constexpr int32_t squadSize = 5;
using LineUp = std::array<LineUpDragon, squadSize>;  // places may be empty

int32_t CountOf(const LineUp& lineUp);
