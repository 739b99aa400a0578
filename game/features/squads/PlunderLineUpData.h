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

// The player's line-ups that a dragon stands in.
enum class BiologicalState { None, Battle, Defensive, BattleAndDefensive };

// A dragon as one of a line-up, be it on the island, on a card or in a fight. All who show it share it.
class PlunderLineUpData {
public:
    engine::Event<bool> Event_GoToBattleStateChange, Event_IsDieStateChange;  // also when it stays the same

    BiologicalState lineUpState = BiologicalState::None;
    int32_t monsterOnlyId = 0;  // on the player's island; 0 for those of others
    std::string monsterName;
    engine::Ref<MapObject> monsterObject;  // its body in a fight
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
