#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "game/tables/Loot.h"

struct MapObjectData;
struct MonsterAttributesData;
struct MonsterEvolveData;

// An evolution of the table, with the rows of the dragon or thing that results from it.
struct EvolutionMonsterData {
    const MapObjectData* objData;
    const MonsterEvolveData* evolveData;
    const MonsterAttributesData* monsterAttributesData;  // null when the result is a thing
};

// What an evolution takes and gives. It comes from the table or from an offer of an activity.
struct EvolutionMonsterShowInterfaceData {
    std::vector<Item> biologicalList;  // dragons on the island, or currencies
    std::vector<Item> materailList;
    int32_t tableIndex = 0;  // id of the MonsterEvolveData or of the activity
    Item addItem;
    int32_t index = 0;  // the offer's place in the activity
};

// Evolution: dragons of three kinds, with some crystals, become one dragon of a higher kind. The server decides. Until
// it has agreed, the dragons stay on the island.
class EvolutionModel {
public:
    static constexpr int32_t EvolutionOpenLevel = 15;

    static void InitDataFromTableData();
    static const std::vector<EvolutionMonsterData>& CurrentSelectTagList();  // all evolutions, the rarest first
    static int32_t CurrentSelectIndex();
    static void SetCurrentSelectIndex(int32_t index);
    static const EvolutionMonsterData* CurrentEvolution();  // the selected one; null when there is none
    static EvolutionMonsterShowInterfaceData RecipeOf(const MonsterEvolveData& row);

    static int32_t AvailableCount(int32_t id);  // dragons on the island that are free, or the amount of a currency
    static bool CanEvolve(const EvolutionMonsterShowInterfaceData& data);
    static bool IsReady(const EvolutionMonsterData& one);
    // Like IsReady, but false when the evolution takes currencies instead of dragons.
    static bool CheckCanEvolution(const EvolutionMonsterData& one);
    static bool CanEvolution();  // the same for the selected evolution
    // Call this when dragons or materials come or go, or another evolution is selected.
    static void EvolutionStateChange();
    static inline engine::GameEvent<> Event_EvolutionTipStatus;  // other evolutions may be ready now

    // Starts an evolution. `cmdId` is the request for it, one of NetAPIDef. False when the evolution cannot start.
    static bool Evolve(int32_t cmdId, const EvolutionMonsterShowInterfaceData& data);
    // Passes whether the evolution succeeded.
    static inline engine::GameEvent<const EvolutionMonsterShowInterfaceData&, bool> Event_EvolutionOver;
};
