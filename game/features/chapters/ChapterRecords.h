#pragma once
#include <memory>
#include <optional>

#include "engine/core/Dict.h"
#include "game/map/records/MapDataCache.h"

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}
namespace GameProto {
class Chapter_data;
}
struct LevelData;
struct MapSnapshot;

// What is remembered of a chapter: what the player has reached in it, and the run that was left in the middle.
struct LocalChapterInfo {
    int32_t index = 0;  // of the chapter, from 1
    int32_t pass_count = 0;
    int32_t str_count = 0;           // stars: tasks that were completed in one run, or stages of a challenge
    int32_t fastest_pass_time = 0;   // seconds, of the quickest run that was won; 0 without one
    int32_t maximum_pass_count = 0;  // the best score
    int32_t chest_stage = 0;
    int32_t chest_stage_count = 0;  // runs won since the last stage
    int32_t is_ancient_god = 0;     // 1 once the god has been met here

    // 1 a run that can be continued, 2 one to be continued before all else. Without a map it has only been paid for.
    int32_t has_cache = 0;
    std::optional<MapDataCache> map_data;
    int32_t cache_time = 0;  // seconds
    int32_t cache_score = 0;
    int32_t cache_add_time = 0;
    std::optional<EntityAndMonsterDataCache> entity_data;
    int32_t continuous_cache_count = 0;  // how often this run was left; each time makes the way back dearer
    int32_t get_diamond_count = 0;       // found here
    std::optional<MapGridPurificationDataCache> purification_data;
    int32_t add_time_count = 0;  // purchases

    bool IsUnlocked() const;
    MapSnapshot Map() const;  // on which the next run begins, or goes on
    void Forget();            // the run, with all that belongs to it
};
RECORD(LocalChapterInfo, index, pass_count, str_count, fastest_pass_time, maximum_pass_count, chest_stage,
       chest_stage_count, is_ancient_god, has_cache, map_data, cache_time, cache_score, cache_add_time, entity_data,
       continuous_cache_count, get_diamond_count, purification_data, add_time_count)

// The chapters there are, and what the player has reached in them.
class ChapterRecords {
public:
    using Record = std::shared_ptr<LocalChapterInfo>;  // a panel keeps what it shows

    // Of the map in play; null on the island.
    static const LevelData* CurrentLevelData();
    static Record CurrentChapterInfo();

    static const engine::Dict<int32_t, Record>& ChapterDBDataDict();
    static std::vector<const LevelData*> CurPassChapterList();  // all, in their order

    static int32_t LockedChaterStartIndex();  // the first that is locked; -1 without records
    static int32_t MaximumClearanceCount();   // the chapter before the first that is not passed yet
    static bool IsAllUnlock();

    // ---- from one start to the next
    static void LoadGameDataFromLocalCache();
    using ChapterList = google::protobuf::RepeatedPtrField<GameProto::Chapter_data>;
    static void LoadDataFromServer(const ChapterList& chapters);  // the results; runs are known here only

    // With isAllSave, the program may end: a run that goes on now is continued at the next start.
    static void SaveChapterData(bool isAllSave);

protected:
    static Record FirstToPass();  // before all chapters are open; null when they are

private:
    static void LoadSqlLitGameData();
    static bool SetLevelInfoForDB();
};
