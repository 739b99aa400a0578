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

// The player's results in a chapter, and a run that can be continued.
struct LocalChapterInfo {
    int32_t index = 0;  // of the chapter, from 1
    int32_t pass_count = 0;
    int32_t str_count = 0;           // stars: tasks that were completed in one run, or stages of a challenge
    int32_t fastest_pass_time = 0;   // seconds, of the quickest run that was won; 0 without one
    int32_t maximum_pass_count = 0;  // the best score
    int32_t chest_stage = 0;         // stage rewards that the player has got, counted up to 4
    int32_t chest_stage_count = 0;   // runs won since the last stage reward
    int32_t is_ancient_god = 0;      // 1 once the player has opened the magic book in this chapter

    // 1: there is a run that can be continued. 2: this run is continued as soon as the game starts. Without map_data
    // the run has been paid for and not begun yet.
    int32_t has_cache = 0;
    std::optional<MapDataCache> map_data;
    int32_t cache_time = 0;  // seconds
    int32_t cache_score = 0;
    int32_t cache_add_time = 0;
    std::optional<EntityAndMonsterDataCache> entity_data;
    int32_t continuous_cache_count = 0;  // how often the player has left this run; each time makes returning cost more
    int32_t get_diamond_count = 0;       // gems found in this run
    std::optional<MapGridPurificationDataCache> purification_data;
    int32_t add_time_count = 0;  // how often the player has bought time

    bool IsUnlocked() const;
    MapSnapshot Map() const;  // of the run that can be continued, or else of a new run
    void Forget();            // drops the run that could be continued
};
RECORD(LocalChapterInfo, index, pass_count, str_count, fastest_pass_time, maximum_pass_count, chest_stage,
       chest_stage_count, is_ancient_god, has_cache, map_data, cache_time, cache_score, cache_add_time, entity_data,
       continuous_cache_count, get_diamond_count, purification_data, add_time_count)

// All chapters, and the player's results in them.
class ChapterRecords {
public:
    // Shared, because a panel keeps the record that it shows.
    using Record = std::shared_ptr<LocalChapterInfo>;

    // The chapter in play, or the one selected in the list of chapters; null on the island.
    static const LevelData* CurrentLevelData();
    static Record CurrentChapterInfo();

    static const engine::Dict<int32_t, Record>& ChapterDBDataDict();
    static std::vector<const LevelData*> CurPassChapterList();  // all chapters, in their order

    static int32_t LockedChaterStartIndex();  // the first locked chapter; -1 before the records are loaded
    // The chapter before the first one that still has to be won.
    static int32_t MaximumClearanceCount();
    static bool IsAllUnlock();

    // ---- loading and saving
    static void LoadGameDataFromLocalCache();
    using ChapterList = google::protobuf::RepeatedPtrField<GameProto::Chapter_data>;
    // Takes the results from the server. Runs that can be continued are only known on this device.
    static void LoadDataFromServer(const ChapterList& chapters);

    // isAllSave: the program may end now, so a run in play is continued when it starts again.
    static void SaveChapterData(bool isAllSave);

protected:
    // The first chapter that still has to be won to unlock others; null when there is none.
    static Record NextRequiredChapter();

private:
    static void LoadSqlLitGameData();
    static bool SetLevelInfoForDB();
};
