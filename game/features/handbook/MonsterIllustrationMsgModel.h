#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Owner.h"

class MapObject;
enum class MonsterType : int32_t;

// The sort orders of the list of dragons.
enum class MonsterllustrationItemSortEnum { Power, MonsterPower, Rarity, Level };

// The data of the list of dragons: those of one kind or of all kinds, in the chosen order, and which of them can merge.
// Dragons may leave the island while the list is open; their references are empty then.
class MonsterIllustrationMsgModel {
public:
    using Monsters = std::vector<engine::Ref<MapObject>>;

    static void InitData(const std::vector<MapObject*>& allMonster);  // replaces the list, in ascending order

    // `isChangeOrderDer` reverses the order. Each tap on a tab or on a sort order does that.
    static void GetAllMonsterData(bool isChangeOrderDer);
    static void GetMonsterTypeData(MonsterType type, bool isChangeOrderDer);  // None: all of them
    static void StartSort(MonsterllustrationItemSortEnum sortType, bool isChangeOrderDer);

    static const Monsters& CurrentOperatingMonsterList();  // the dragons that are shown
    static MonsterllustrationItemSortEnum CurrentSelectSortType();
    static MonsterType CurrentSelectmonsterType();
    static void SetCurrentSelectmonsterType(MonsterType type);  // for the next InitData
    static int32_t AllDragonPower();                            // power of all dragons of the kind that is shown

    static bool ShowMerge();  // the list shows only dragons that can merge; saved on this device
    static void SetShowMerge(bool on);

    // Five or three equal dragons from the list, the given one first. Empty when there are fewer.
    static Monsters GetOneMonsterMergeList(const MapObject& tagertMapObject);
    // Place in the list of the first dragon that can merge in a group of five, or else of three; -1 when there is none.
    static int32_t GetOneMonsterCanMergeIndex();
    static int32_t GetMergeMount();  // how many of the island's dragons could merge
    static void StartMergeMonster(const Monsters& mergeMonsterList);

    static void Rename(MapObject& monster, const std::string& name);
};
