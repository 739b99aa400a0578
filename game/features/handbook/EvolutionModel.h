#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/tables/Loot.h"

enum class MonsterType : int32_t;
struct MapObjectData;
struct MonsterAttributesData;
struct MonsterEvolveData;

// A monster that others can become.
struct EvolutionMonsterData {
    const MapObjectData* objData;
    const MonsterEvolveData* evolveData;
    const MonsterAttributesData* monsterAttributesData;  // null: a thing comes out
};

// What an evolution takes and gives: one of the table, or an offer of an activity.
struct EvolutionMonsterShowInterfaceData {
    std::vector<Item> biologicalList;  // from the island, or resources
    std::vector<Item> materailList;
    int32_t tableIndex = 0;  // the row, or the activity
    Item addItem;
    int32_t index = 0;  // the offer's place in the activity
};

// Monsters of three kinds, with some crystals, become one of a higher kind. The server decides; until it has agreed,
// nobody is gone.
class EvolutionModel {
public:
    static constexpr int32_t EvolutionOpenLevel = 15;

    static void InitDataFromTableData();                                     // and shows all kinds
    static std::vector<EvolutionMonsterData> ListOf(MonsterType type);       // None: of all kinds; the rarest first
    static const std::vector<EvolutionMonsterData>& CurrentSelectTagList();  // those of the chosen kind
    static MonsterType CurrentSelectType();
    static void SetCurrentSelectType(MonsterType type);  // the chosen monster stays so, if it is among them
    static int32_t CurrentSelectIndex();
    static void SetCurrentSelectIndex(int32_t index);
    static EvolutionMonsterShowInterfaceData ShowDataOf(const MonsterEvolveData& row);

    static int32_t CountOf(int32_t id);  // on the island, or in the bag
    static bool CanEvolve(const EvolutionMonsterShowInterfaceData& data);
    static bool IsReady(const EvolutionMonsterData& one);
    static void EvolutionStateChange();                  // something came or went, or was chosen
    static engine::Event<>& Event_EvolutionTipStatus();  // others may be ready now

    // By the request of that number. False when it cannot begin.
    static bool Evolve(int32_t cmdId, const EvolutionMonsterShowInterfaceData& data);
    static engine::Event<const EvolutionMonsterShowInterfaceData&, bool>& Event_EvolutionOver();  // and if it succeeded
};
