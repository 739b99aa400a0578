#include "game/features/chapters/ChapterRecords.h"

#include <game_data.pb.h>

#include "engine/assets/Settings.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"
#include "game/net/NetMgr.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Settings;
using Record = ChapterRecords::Record;

namespace {

struct State {
    engine::Dict<int32_t, Record> chapterDBDataDict;  // in the order of the table
};
engine::PerGame<State> S;

// Stores a record. If its run was in play when the program ended, this chapter becomes the current one.
void Keep(LocalChapterInfo record)
{
    if (record.has_cache == 2) MapMgr::SetCurrentChapterIndex(record.index);
    S().chapterDBDataDict[record.index] = std::make_shared<LocalChapterInfo>(std::move(record));
}

// A damaged record is dropped, and the connection ends with the status Rollback, so that the game is not saved and its
// unsent reports are deleted.
LocalChapterInfo Read(const std::string& key, const std::string& saved)
{
    try {
        return saved.empty() ? LocalChapterInfo() : engine::FromJson<LocalChapterInfo>(saved);
    } catch (const engine::JsonError& error) {
        engine::Log::Error(engine::Format("{0}: {1}", key, error.what()));
        Settings::Delete(key);
        Settings::Save();
        NetMgr::SetStatusWhenDisconnected(DisconnectStatus::Rollback);
        NetMgr::CloseConnect("关卡数据解析失败");
        return {};
    }
}

template <class T>
std::optional<T> ReadColumn(const std::string& text)
{
    return text.empty() ? std::nullopt : std::optional(engine::FromJson<T>(text));
}

LocalChapterInfo ReadRow(const engine::SqlTable::Row& row)
{
    auto number = [&](const char* column) { return row[column].Int(); };
    LocalChapterInfo record{.index = number("index"),
                            .pass_count = number("pass_count"),
                            .str_count = number("str_count"),
                            .fastest_pass_time = number("fastest_pass_time"),
                            .maximum_pass_count = number("maximum_pass_count"),
                            .chest_stage = number("chest_stage"),
                            .chest_stage_count = number("chest_stage_count"),
                            .is_ancient_god = number("is_ancient_god"),
                            .has_cache = number("has_cache")};
    record.map_data = ReadColumn<MapDataCache>(row["map_data"].Text());
    record.cache_time = number("cache_time");
    record.cache_score = number("cache_score");
    record.cache_add_time = number("cache_add_time");
    record.entity_data = ReadColumn<EntityAndMonsterDataCache>(row["entity_data"].Text());
    record.continuous_cache_count = number("continuous_cache_count");
    record.get_diamond_count = number("get_diamond_count");
    record.purification_data = ReadColumn<MapGridPurificationDataCache>(row["purification_data"].Text());
    record.add_time_count = number("add_time_count");
    return record;
}

}  // namespace

bool LocalChapterInfo::IsUnlocked() const { return index < ChapterRecords::LockedChaterStartIndex(); }

MapSnapshot LocalChapterInfo::Map() const
{
    if (has_cache > 0 && map_data) {
        return {*map_data, purification_data.value_or(MapGridPurificationDataCache()),
                entity_data.value_or(EntityAndMonsterDataCache())};
    }
    return MapPicture::Packaged(engine::ToText(index));
}

void LocalChapterInfo::Forget()
{
    has_cache = cache_time = cache_score = cache_add_time = 0;
    continuous_cache_count = get_diamond_count = add_time_count = 0;
    map_data = {};
    entity_data = {};
    purification_data = {};
}

// ---- the chapters

const LevelData* ChapterRecords::CurrentLevelData()
{
    int32_t chapter = MapMgr::CurrentChapterIndex();
    return chapter > 0 ? TableDataMgr::GetSingleLevelData(chapter) : nullptr;
}

Record ChapterRecords::CurrentChapterInfo()
{
    const Record* found = S().chapterDBDataDict.Find(MapMgr::CurrentChapterIndex());
    return found ? *found : nullptr;
}

const engine::Dict<int32_t, Record>& ChapterRecords::ChapterDBDataDict() { return S().chapterDBDataDict; }

std::vector<const LevelData*> ChapterRecords::CurPassChapterList()
{
    std::vector<const LevelData*> chapters;
    for (const LevelData* row : TableDataMgr::GetAllLevelDatas()) {
        if (row->id > GlobalVariable::BASE_CAMP) chapters.push_back(row);
    }
    return chapters;
}

// Challenges need not be won to unlock others, unless the challenge is chapter 4. At present that is an ordinary one.
Record ChapterRecords::NextRequiredChapter()
{
    constexpr int32_t neededChallenge = 4;
    for (const auto& [index, record] : S().chapterDBDataDict) {
        const LevelData* row = TableDataMgr::GetSingleLevelData(index);
        if (record->pass_count == 0 && row && (!row->challengeLevel || index == neededChallenge)) return record;
    }
    return nullptr;
}

int32_t ChapterRecords::LockedChaterStartIndex()
{
    if (S().chapterDBDataDict.Empty()) return -1;
    const Record next = NextRequiredChapter();
    if (!next) return int32_t(S().chapterDBDataDict.Size()) + 1;
    // The nearest earlier chapter that unlocks others says how far the player may go.
    for (int32_t before = next->index - 1; before > 0; before--) {
        const LevelData* row = TableDataMgr::GetSingleLevelData(before);
        if (row && !row->unlockLevelList.empty()) return std::ranges::max(row->unlockLevelList) + 1;
    }
    return next->index + 1;
}

int32_t ChapterRecords::MaximumClearanceCount()
{
    const Record next = NextRequiredChapter();
    return next ? next->index - 1 : int32_t(S().chapterDBDataDict.Size()) - 1;
}

bool ChapterRecords::IsAllUnlock() { return LockedChaterStartIndex() == int32_t(CurPassChapterList().size()) + 1; }

// ---- loading and saving

void ChapterRecords::LoadGameDataFromLocalCache()
{
    MapMgr::SetCurrentChapterIndex(GlobalVariable::BASE_CAMP);
    S().chapterDBDataDict = {};
    auto keyOf = [](const LevelData* row) { return PlayerProfile::KeyOrdinaryChapterCacheData(row->id); };
    const std::vector<const LevelData*> chapters = CurPassChapterList();
    bool isKept = std::ranges::any_of(chapters, [&](auto* row) { return !Settings::GetText(keyOf(row)).empty(); });
    if (!isKept) return LoadSqlLitGameData();
    for (const LevelData* row : chapters) {
        LocalChapterInfo record = Read(keyOf(row), Settings::GetText(keyOf(row)));
        record.index = row->id;
        Keep(std::move(record));
    }
}

// Reads records from the player's database, where older versions kept them. Chapters without a record get a new one.
void ChapterRecords::LoadSqlLitGameData()
{
    for (auto row : LocalCache::LoadTable("chapter_info")) {
        engine::Guard("a chapter in the player's database", [&] { Keep(ReadRow(row)); });
    }
    for (const LevelData* row : CurPassChapterList()) {
        if (!S().chapterDBDataDict.Find(row->id)) Keep({.index = row->id});
    }
}

void ChapterRecords::LoadDataFromServer(const ChapterList& chapters)
{
    Debug::Log("ChapterModel -> 加载本地关卡数据");
    LoadGameDataFromLocalCache();
    Debug::Log("把服务器数据同步到本地");
    for (const GameProto::Chapter_data& chapter : chapters) {
        const Record* found = S().chapterDBDataDict.Find(int32_t(chapter.level()));
        if (!found || !chapter.has_info()) continue;
        LocalChapterInfo& record = **found;
        const GameProto::Chapter_info& info = chapter.info();
        record.pass_count = int32_t(info.finish_count());
        record.str_count = int32_t(info.star_count());
        record.fastest_pass_time = int32_t(info.fastest_time());
        record.maximum_pass_count = int32_t(info.highest_score());
        record.chest_stage = int32_t(info.box_stage());
        record.chest_stage_count = int32_t(info.stage_count());
        // The server does not count all gems that the player has found in a run.
        int32_t soFar = record.has_cache ? record.get_diamond_count : 0;
        record.get_diamond_count = std::max(soFar, int32_t(info.get_diamond_count()));
    }
}

void ChapterRecords::SaveChapterData(bool isAllSave)
{
    if (MapMgr::IsMapInitialzeLoading()) return;
    if (InChapter() && CurrentChapterInfo()) {
        bool canContinue = SetLevelInfoForDB();
        if (canContinue && isAllSave) CurrentChapterInfo()->has_cache = 2;
    }
    for (const auto& [index, record] : S().chapterDBDataDict) {
        std::string stored = engine::ToJson(*record);
        // Stored records also have this field, after the opening brace. LoadGameDataFromLocalCache ignores it.
        stored.insert(1, record->IsUnlocked() ? "\"IsUnlocked\":true," : "\"IsUnlocked\":false,");
        const std::string key = PlayerProfile::KeyOrdinaryChapterCacheData(index);
        if (stored != Settings::GetText(key)) Settings::Set(key, stored);
    }
    TaskModel::SaveLevelTaskToPlayerProfile();
    Settings::Save();
}

// Writes the run in play into its record. If the run has ended, drops it and returns false.
bool ChapterRecords::SetLevelInfoForDB()
{
    using enum ChapterState;
    constexpr ChapterState underWay[] = {InChapterScene, ChallengeCountDown, ChapterStart, ChapterRun, ChapterPause};
    LocalChapterInfo& record = *CurrentChapterInfo();
    if (std::ranges::find(underWay, ChapterModel::ChapterStatus()) == std::end(underWay)) {
        record.Forget();
        return false;
    }
    Debug::Log("这个是正在游戏的过程中  所以要进行数据存储来着");
    MapSnapshot now = MapPicture::Now(record.Map());
    now.objects.chapterIndex = record.index;
    record.has_cache = 1;
    record.cache_time = ChapterModel::TimerCount();
    record.cache_score = ChapterModel::ChapterScore();
    record.cache_add_time = ChapterModel::TimeAddCount();
    record.map_data = std::move(now.map);
    record.entity_data = std::move(now.objects);
    record.purification_data = std::move(now.purification);
    return true;
}
