#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Owner.h"

class MapObject;
enum class MonsterType : int32_t;

// By what the list of monsters is sorted.
enum class MonsterllustrationItemSortEnum { Power, MonsterPower, Rarity, Level };

// The player's monsters as their list shows them: of one kind or of all, in an order of choice, with what could merge.
// Monsters may leave the island while the list is open; they read as empty then.
class MonsterIllustrationMsgModel {
public:
    using Monsters = std::vector<engine::Ref<MapObject>>;

    static void InitData(const std::vector<MapObject*>& allMonster);  // begins anew, in ascending order

    // Each of these turns the order around when `isChangeOrderDer` says so.
    static void GetAllMonsterData(bool isChangeOrderDer);
    static void GetMonsterTypeData(MonsterType type, bool isChangeOrderDer);  // None: all of them
    static void StartSort(MonsterllustrationItemSortEnum sortType, bool isChangeOrderDer);

    static const Monsters& CurrentOperatingMonsterList();  // what is shown
    static MonsterllustrationItemSortEnum CurrentSelectSortType();
    static MonsterType CurrentSelectmonsterType();
    static void SetCurrentSelectmonsterType(MonsterType type);  // of the next InitData
    static int32_t AllDragonPower();                            // of the kind that is shown

    static bool ShowMerge();  // only those that can merge; kept on this device
    static void SetShowMerge(bool on);

    // Five or three alike among those shown, the given one first; nobody when there are fewer.
    static Monsters GetOneMonsterMergeList(const MapObject& tagertMapObject);
    static int32_t GetOneMonsterCanMergeIndex();  // the first of five, else of three, else -1
    static int32_t GetMergeMount();               // how many of the island's monsters could merge
    static void StartMergeMonster(const Monsters& mergeMonsterList);

    static void Rename(MapObject& monster, const std::string& name);
};
