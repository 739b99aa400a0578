#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/Dict.h"
#include "game/map/grid/Point.h"
#include "game/map/MapData.h"

struct EventLevelData;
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

// The festival's island on which the player is, and how it looked when they last left it.
struct MajorFestivalsChapterInfo {
    int32_t index = 1;
    int32_t chapter_index = 10001;  // an EventLevelData
    MajorFestivalsChapterCacheType cache_type = MajorFestivalsChapterCacheType::Cache_NO;
    MapDataCache map_data;
    EntityAndMonsterDataCache entity_data;
    MapGridPurificationDataCache purification_data;
    std::optional<std::vector<int32_t>> goods;  // offers that were bought and have arrived there
};

// The islands of the large festival, one after the other. The server knows which one it is and what has been bought and
// achieved there; the land itself is kept on this device.
class MajorFestivalsChapterModel {
public:
    static void LoadGameDataFromLocaCache();
    static void LoadGameDataFromServer(int32_t currentLevelIndex, const google::protobuf::RepeatedField<uint32_t>& task,
                                       const google::protobuf::RepeatedPtrField<GameProto::Common_item>& shop);

    static int32_t CurrentChapterIndex();            // the row's id
    static void SetCurrentChapterIndex(int32_t id);  // and begins it anew
    static const EventLevelData* CurrentLevelData();
    static const EventLevelData* NextLevelData();  // null on the last one
    static bool CanEnterNext();                    // there is one, and the festival's level reaches it
    // Asks the server for the next island, which then takes this one's place. answered runs once, with false after a
    // refusal or a lost answer, or when the player is no longer at the festival. False, and nothing happens, while an
    // earlier answer is still due.
    static bool EnterNext(std::function<void(bool isEntered)> answered);
    static bool IsEnteringNext();                                                 // the answer is still due
    static int32_t CurrentChapterLevel() { return CurrentChapterIndex() % 100; }  // from 1
    static int32_t MaxChapterLevel();

    static bool IsCache();                 // the land is as the player left it
    static void OpenMap();                 // which is then on the screen
    static bool IsInPlay();                // it still is
    static void SaveMajorFestivalsData();  // while it is

    // On the land as it is kept, while it is not in play: the thing is gone, or what was locked is open.
    static void ChangeKeptThing(Point cell, int32_t id, bool isOpened);

    static const std::vector<int32_t>& ServerRecordTask();            // tasks that are done
    static const engine::Dict<int32_t, int32_t>& ServerRecordShop();  // how many of each offer have been bought
    static void CountPurchase(int32_t offer);
    static std::vector<int32_t> GoodsToCome();  // bought, but not on the land yet
    static void NoteArrival(int32_t offer);
    static void ClearServerRecordData();
};
