#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/tables/Loot.h"

struct MapObjectData;
struct MonsterEvolveData;

// A monster that others can become.
struct EvolutionMonsterData {
    const MapObjectData* objData;
    const MonsterEvolveData* evolveData;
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

    static void InitDataFromTableData();
    static const std::vector<EvolutionMonsterData>& CurrentSelectTagList();  // the rarest first
    static int32_t CurrentSelectIndex();
    static void SetCurrentSelectIndex(int32_t index);
    static EvolutionMonsterShowInterfaceData ShowDataOf(const MonsterEvolveData& row);

    static int32_t CountOf(int32_t id);  // on the island, or in the bag
    static bool CanEvolve(const EvolutionMonsterShowInterfaceData& data);
    static void EvolutionStateChange();                      // something came or went
    static engine::Event<bool>& Event_EvolutionTipStatus();  // whether anything can evolve

    // By the request of that number. False when it cannot begin.
    static bool Evolve(int32_t cmdId, const EvolutionMonsterShowInterfaceData& data);
    static engine::Event<const EvolutionMonsterShowInterfaceData&, bool>& Event_EvolutionOver();  // and if it succeeded
};
