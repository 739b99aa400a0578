#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/assets/Record.h"
#include "engine/core/Dict.h"
#include "game/map/grid/Point.h"
#include "game/map/MapData.h"

struct EventLevelData;
class TaskGameData;
namespace google::protobuf {
template <class Element>
class RepeatedField;
template <class Element>
class RepeatedPtrField;
}  // namespace google::protobuf
namespace GameProto {
class Common_item;
}

enum class MajorFestivalsChapterCacheType { Cache_NO, Cache_Have, Cache_InProgress };
ENUM_NAMES(MajorFestivalsChapterCacheType, Cache_NO, Cache_Have, Cache_InProgress)

// The player's present island of the large festival, as this device stores it.
struct MajorFestivalsChapterInfo {
    int32_t index = 1;
    int32_t chapter_index = 10001;  // id of an EventLevelData
    MajorFestivalsChapterCacheType cache_type = MajorFestivalsChapterCacheType::Cache_NO;
    MapDataCache map_data;
    EntityAndMonsterDataCache entity_data;
    MapGridPurificationDataCache purification_data;
};

// The islands of the large festival, which players visit one after the other. The server knows the present one, and
// what was bought and achieved there. The land itself is stored on this device only.
class MajorFestivalsChapterModel {
public:
    static void LoadGameDataFromLocaCache();
    static void LoadGameDataFromServer(int32_t currentLevelIndex, const google::protobuf::RepeatedField<uint32_t>& task,
                                       const google::protobuf::RepeatedPtrField<GameProto::Common_item>& shop);

    static int32_t CurrentChapterIndex();            // id of its EventLevelData
    static void SetCurrentChapterIndex(int32_t id);  // makes it the current island, in its initial state
    static const EventLevelData* CurrentLevelData();
    static const EventLevelData* NextLevelData();  // null on the last island
    static bool CanEnterNext();                    // there is a next island, and the player's festival level unlocks it
    // Asks the server for the next island, which then takes the place of the present one. answered runs once: with
    // false after a refusal or a lost answer, or when the player is no longer at the festival. Returns false, and asks
    // nothing, while an earlier answer is still due.
    static bool EnterNext(std::function<void(bool isEntered)> answered);
    static bool IsEnteringNext();  // the answer to EnterNext is still due
    static int32_t CurrentChapterLevel() { return CurrentChapterIndex() % 100; }  // its number, from 1
    static int32_t MaxChapterLevel();

    static bool IsCache();                 // there is stored land; else the island is new
    static void OpenMap();                 // builds the present island on the screen
    static bool IsInPlay();                // the present island is on the screen
    static void SaveMajorFestivalsData();  // stores the land while the island is on the screen

    // Changes a thing on the stored land, while the island is not on the screen: opens it, or removes it.
    static void ChangeKeptThing(Point cell, int32_t id, bool isOpened);

    static void ReportTask(const TaskGameData& task);                 // tells the server of a finished task
    static const std::vector<int32_t>& ServerRecordTask();            // ids of the finished tasks
    static const engine::Dict<int32_t, int32_t>& ServerRecordShop();  // how often each offer was bought
    static void CountPurchase(int32_t offer);
    static std::vector<int32_t> GoodsToCome();  // offers that were bought and are not on the island yet
    static void NoteArrival(int32_t offer);
    static void ClearServerRecordData();
};
