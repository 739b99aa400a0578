#include "game/map/loot/LeafMgr.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/RandomMgr.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/loot/FloatingLeaf.h"
#include "game/map/MapBuild.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// The next wave of a map.
struct WindGameData {
    float speed = 0;                 // at which the gifts fly, in units a second
    int32_t itemOutputInterval = 0;  // seconds between two gifts
    int32_t outputCount = 0;         // gifts
    int32_t windInterval = 0;        // seconds until the wave begins
};

struct State : Owner {
    Dict<int32_t, WindGameData> windGameDataDict;  // by chapter; none while a wave is under way
    int32_t nextWaveTimer = 0;
    RoutineHandle wave;
    bool isPaused = false;
};
PerGame<State> S;

// The columns about wind, which the tables of chapters and of festivals have in common.
struct WindTableData {
    const OutputData& items;
    const std::vector<float>& speed;
    const std::vector<int32_t>&itemInterval, &count, &interval;
};

template <class Row>
std::optional<WindTableData> WindOf(const Row* map)
{
    if (!map || (map->windItems.rateLootList.empty() && !map->windItems.defaultLoot)) return {};
    return WindTableData{map->windItems, map->windOutputSpeed, map->windOutputInterval, map->windOutputCount,
                         map->windInterval};
}

// The wind of the map in play; empty where there is none.
std::optional<WindTableData> GetWindTableData()
{
    const int32_t map = MapBuild::CurrentChapterIndex();
    if (InFestival()) return WindOf(TableDataMgr::GetSingleEventLevelData(map));
    if (!OnIsland() && !InChapter()) return {};
    return WindOf(TableDataMgr::GetSingleLevelData(map));
}

std::optional<WindGameData> GetNewWindGameData()
{
    auto row = GetWindTableData();
    if (!row) {
        Debug::LogWarningFormat("数据表里没有风产出，关卡：{0}", MapBuild::CurrentChapterIndex());
        return {};
    }
    auto draw = [](const std::vector<int32_t>& range) {
        return engine::Random::Shared().Int(range.at(0), range.at(1));
    };
    WindGameData wind;
    wind.speed = engine::Random::Shared().Float(row->speed.at(0), row->speed.at(1));
    wind.itemOutputInterval = draw(row->itemInterval);
    wind.outputCount = RandomMgr::RandomRange(row->count.at(0), row->count.at(1), GameProto::RANDOM_ACTION_WIND_PRODUCT,
                                              GameProto::RANDOM_RESULT_EXIST);
    wind.windInterval = draw(row->interval);
    return wind;
}

void StartNextWaveTimer(WindGameData wind);

// Gifts that come while the map is paused are lost, but the wave ends in time, and the next one follows.
Routine SendGifts(WindGameData wind)
{
    for (int32_t i = 0; i < wind.outputCount; i++) {
        co_await Seconds(float(wind.itemOutputInterval));
        if (S().isPaused) continue;
        auto row = GetWindTableData();
        if (!row) co_return;
        const MapObjectData* gift = row->items.GetRandOutputResult(GameProto::RANDOM_ACTION_WIND_PRODUCT);
        MapObject* object = gift ? MapRegistry::CreateMapObject(gift->id) : nullptr;
        if (object) object->node->GetOrAdd<FloatingLeaf>()->InitFloatLeaves(wind.speed);
    }
    Debug::Log("一波飘浮物出完，开启下一波计时");
    if (auto next = GetNewWindGameData()) StartNextWaveTimer(*next);
}

void NextWaveTimerFinish()
{
    State& s = S();
    WindGameData wind = s.windGameDataDict[MapBuild::CurrentChapterIndex()];
    s.windGameDataDict.Remove(MapBuild::CurrentChapterIndex());
    Debug::LogFormat("一波飘浮物开始出现, 共{0}个，出现间隔{1}秒", wind.outputCount, wind.itemOutputInterval);
    s.wave = s.Run(SendGifts(wind));
}

void StartNextWaveTimer(WindGameData wind)
{
    State& s = S();
    s.windGameDataDict[MapBuild::CurrentChapterIndex()] = wind;
    Debug::LogFormat("下一波飘浮物将于{0}秒后开始出现", wind.windInterval);
    s.nextWaveTimer = TimerMgr::OpenOneTimerWithSecond(float(wind.windInterval), Alive(&s, NextWaveTimerFinish));
    TimerMgr::FollowGame(s.nextWaveTimer);
}

void NoteTimeLeft()
{
    State& s = S();
    WindGameData* wind = s.windGameDataDict.Find(MapBuild::CurrentChapterIndex());
    if (wind && TimerMgr::IsTimerOpen(s.nextWaveTimer)) {
        wind->windInterval = TimerMgr::GetRemainTimeToInt(s.nextWaveTimer);
        Debug::LogFormat("保存当前下一波计时，剩余{0}秒", wind->windInterval);
    }
}

void StopWind()
{
    State& s = S();
    s.wave.Stop();
    NoteTimeLeft();
    if (TimerMgr::IsTimerOpen(s.nextWaveTimer)) TimerMgr::CloseOneTimer(s.nextWaveTimer);
}

}  // namespace

void LeafMgr::InitDataFromCache()
{
    State& s = S();
    StopWind();
    s.CancelAll();
    s.windGameDataDict.Clear();
    for (auto row : LocalCache::LoadTable("wind_output_data")) {
        s.windGameDataDict[row["index"].Int()] = {float(engine::text::ToDouble(row["speed"].Text()).value_or(1)),
                                                  row["item_output_interval"].Int(), row["output_count"].Int(),
                                                  row["wind_interval"].Int()};
    }
    GlobalVariable::Event_GameStateChange().Add(&s, [](GameState) { StopWind(); });
}

void LeafMgr::SaveWindOutputData()
{
    NoteTimeLeft();
    engine::Database& store = LocalCache::Store();
    for (const auto& [chapter, wind] : S().windGameDataDict) {
        // The second column, item_id, is not in use.
        store.Run("REPLACE INTO wind_output_data VALUES (?, 0, ?, ?, ?, ?)", chapter, engine::ToText(wind.speed),
                  wind.itemOutputInterval, wind.outputCount, wind.windInterval);
    }
}

void LeafMgr::MapMgrInitializeLoadFinishHandler()
{
    State& s = S();
    StopWind();
    s.isPaused = false;
    const WindGameData* known = s.windGameDataDict.Find(MapBuild::CurrentChapterIndex());
    std::optional<WindGameData> wind = known ? std::optional(*known) : GetNewWindGameData();
    if (!wind || !GetWindTableData()) return;
    if (!known && !OnIsland()) {  // on all other maps the first wave comes at once
        Debug::LogFormat("关卡中，先出一波飘浮物：{0}个，间隔{1}秒", wind->outputCount, wind->itemOutputInterval);
        s.wave = s.Run(SendGifts(*wind));
        return;
    }
    s.windGameDataDict[MapBuild::CurrentChapterIndex()] = *wind;
    wind->windInterval < 1 ? NextWaveTimerFinish() : StartNextWaveTimer(*wind);
}

void LeafMgr::RemoveWindGameData()
{
    StopWind();  // first, for it writes the time left into the data
    S().windGameDataDict.Remove(MapBuild::CurrentChapterIndex());
    Debug::LogFormat("清除关卡：{0}的风数据", MapBuild::CurrentChapterIndex());
}

void LeafMgr::Pause() { S().isPaused = true; }
void LeafMgr::Resume() { S().isPaused = false; }
