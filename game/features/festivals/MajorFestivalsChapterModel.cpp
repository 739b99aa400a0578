#include "game/features/festivals/MajorFestivalsChapterModel.h"

#include <network.pb.h>

#include "engine/assets/Settings.h"
#include "engine/core/Log.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/purse/CommonRewardData.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"

using engine::Settings;
using enum MajorFestivalsChapterCacheType;

RECORD(MajorFestivalsChapterInfo, index, chapter_index, cache_type, map_data, entity_data, purification_data)

namespace {

struct State : Owner {
    Request nextChapter{ReloadIfLost::Yes};
    MajorFestivalsChapterInfo current;
    std::optional<std::vector<int32_t>> deliveredGoods;  // offers that were bought and delivered to the island
    std::vector<int32_t> serverRecordTask;
    Dict<int32_t, int32_t> serverRecordShop;
};
PerGame<State> S;

std::vector<const EventLevelData*> ChaptersOfMonth()
{
    constexpr int32_t largeFestival = 1;
    std::vector<const EventLevelData*> all;
    for (const EventLevelData* row : TableDataMgr::GetAllEventLevelDatas()) {
        bool isOfMonth = row->id / 100 % 100 == MajorFestivalsModel::GloryMonth();
        if (isOfMonth && row->type == largeFestival) all.push_back(row);
    }
    return all;
}

const EventLevelData* Find(int32_t id)
{
    auto all = ChaptersOfMonth();
    auto found = std::ranges::find(all, id, &EventLevelData::id);
    return found == all.end() ? nullptr : *found;
}

// The land and the list of goods on it have to be on the disk together. Otherwise goods would be lost or come twice.
void StoreInSettings()
{
    Settings::Set(PlayerProfile::KeyMajorFestivalsChapterCacheData1CacheData(), engine::ToJson(S().current));
    Settings::Set(PlayerProfile::KeyMajorFestivalsGoods(), engine::ToJson(S().deliveredGoods));
}

}  // namespace

void MajorFestivalsChapterModel::LoadGameDataFromLocaCache()
{
    if (IsInPlay()) return;  // the stored land is older than the one on the screen
    S().current = {};
    S().deliveredGoods.reset();
    std::string kept = Settings::GetText(PlayerProfile::KeyMajorFestivalsChapterCacheData1CacheData());
    if (kept.empty()) return;
    std::string deliveredGoods = Settings::GetText(PlayerProfile::KeyMajorFestivalsGoods());
    try {
        S().current = engine::FromJson<MajorFestivalsChapterInfo>(kept);
        if (!deliveredGoods.empty())
            S().deliveredGoods = engine::FromJson<std::optional<std::vector<int32_t>>>(deliveredGoods);
    } catch (const engine::JsonError& error) {
        engine::Log::Error(Format("The festival's island begins anew: {0}", error.what()));
    }
}

void MajorFestivalsChapterModel::LoadGameDataFromServer(
    int32_t currentLevelIndex, const google::protobuf::RepeatedField<uint32_t>& task,
    const google::protobuf::RepeatedPtrField<GameProto::Common_item>& shop)
{
    ClearServerRecordData();
    S().serverRecordTask.assign(task.begin(), task.end());
    for (const GameProto::Common_item& item : shop) {
        S().serverRecordShop[int32_t(item.id())] = int32_t(CommonRewardData(item).Pieces());
    }
    if (S().current.chapter_index != currentLevelIndex) SetCurrentChapterIndex(currentLevelIndex);
    if (S().deliveredGoods) return;
    // Land saved by an older version has no list of goods, but everything that was bought is already on it.
    S().deliveredGoods.emplace();
    if (!IsCache()) return;
    for (int32_t offer : GoodsToCome()) NoteArrival(offer);
}

int32_t MajorFestivalsChapterModel::CurrentChapterIndex() { return S().current.chapter_index; }
void MajorFestivalsChapterModel::SetCurrentChapterIndex(int32_t id)
{
    S().current = {.chapter_index = id};
    S().deliveredGoods.emplace();
}
const EventLevelData* MajorFestivalsChapterModel::CurrentLevelData() { return Find(CurrentChapterIndex()); }
const EventLevelData* MajorFestivalsChapterModel::NextLevelData() { return Find(CurrentChapterIndex() + 1); }
int32_t MajorFestivalsChapterModel::MaxChapterLevel() { return int32_t(ChaptersOfMonth().size()); }

bool MajorFestivalsChapterModel::CanEnterNext()
{
    const EventLevelData* next = NextLevelData();
    return next && MajorFestivalsModel::FestivalsLevel() >= next->eventLevel;
}

bool MajorFestivalsChapterModel::EnterNext(std::function<void(bool isEntered)> answered)
{
    int32_t next = CurrentChapterIndex() + 1;
    GameProto::Event_enter_level_event event;
    event.set_next_level(uint32_t(next));
    auto replied = [next, answered = std::move(answered)](const GameProto::Large_festival_event_common_response&,
                                                          Outcome outcome) {
        if (outcome != Outcome::Yes || !InFestival()) return answered(false);
        LeafMgr::RemoveWindGameData();
        ClearServerRecordData();
        ShopUIModel::ClearMajorFestivalsShop(next - 1);
        SetCurrentChapterIndex(next);
        answered(true);
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CHAPTER_PROGRESS, next);
    };
    return S().nextChapter.Send(&S(), NetAPIDef::eCTS_EVENT_ENTER_LEVEL, &event, std::move(replied));
}

bool MajorFestivalsChapterModel::IsEnteringNext() { return S().nextChapter.IsUnderWay(); }

bool MajorFestivalsChapterModel::IsCache() { return S().current.cache_type != Cache_NO; }

void MajorFestivalsChapterModel::OpenMap()
{
    const EventLevelData* chapter = CurrentLevelData();
    if (!MajorFestivalsModel::MayBeOn() || !chapter) return Debug::Log("There is no festival to go to");
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::LeaveMapFor(GameState::EventTemplate);
    MapMgr::SetCurrentChapterIndex(chapter->id);
    if (PlayerProfile::LoadFristInMajorFestivalsScene() == 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_FIRST_IN_CHAPTER,
                                        engine::ToText(PlayerData::Level()));
        PlayerProfile::SaveFristInMajorFestivalsScene(1);
    }
    const MajorFestivalsChapterInfo& kept = S().current;
    if (IsCache()) {
        MapMgr::LoadMapInitialzeData({kept.map_data, kept.purification_data, kept.entity_data});
    } else {
        MapSnapshot first = MapPicture::Packaged(chapter->fileName);
        S().current.map_data = first.map;
        MapMgr::LoadMapInitialzeData(first);
    }
}

bool MajorFestivalsChapterModel::IsInPlay()
{
    return InFestival() && MapMgr::CurrentChapterIndex() == CurrentChapterIndex();
}

void MajorFestivalsChapterModel::SaveMajorFestivalsData()
{
    if (!IsInPlay() || MapMgr::IsMapInitialzeLoading()) return;
    MajorFestivalsChapterInfo& current = S().current;
    if (MajorFestivalsModel::MayBeOn() && !MapMgr::MapGrids().empty()) {
        MapSnapshot now = MapPicture::Now({current.map_data, {}, {}});
        current.map_data = std::move(now.map);
        current.entity_data = std::move(now.objects);
        current.entity_data.chapterIndex = CurrentChapterIndex();
        current.purification_data = std::move(now.purification);
        current.cache_type = Cache_Have;
        StoreInSettings();
    }
    TaskModel::SaveActivityTaskToPlayerProfile();
}

void MajorFestivalsChapterModel::ChangeKeptThing(Point cell, int32_t id, bool isOpened)
{
    MajorFestivalsChapterInfo& current = S().current;
    auto isMeant = [&](const MapObjectGameData& one) { return one.id == id && one.x == cell.x && one.y == cell.y; };
    auto& things = current.entity_data.entityList;
    auto thing = std::ranges::find_if(things, isMeant);
    if (thing == things.end()) return;
    if (isOpened) {
        thing->status = int32_t(MAP_OBJECT_STATUS::Normal);
    } else {
        things.erase(thing);
        for (MapGridGameData& one : current.map_data.playerDataList) {
            if (one.x == cell.x && one.y == cell.y) one.entityId = 0;
        }
    }
    StoreInSettings();
    Settings::Save();
}

void MajorFestivalsChapterModel::ReportTask(const TaskGameData& task)
{
    // After the festival's end the server would refuse the report, and the game would be loaded anew.
    if (!task.IsOfFestival() || !MajorFestivalsModel::MayBeOn()) return;
    GameProto::Event_complete_task_request request;
    request.set_task_id(uint32_t(task.TableData().id));
    NetMgr::Send(NetAPIDef::eCTS_EVENT_COMPLETE_TASK, &request);
}

const std::vector<int32_t>& MajorFestivalsChapterModel::ServerRecordTask() { return S().serverRecordTask; }
const Dict<int32_t, int32_t>& MajorFestivalsChapterModel::ServerRecordShop() { return S().serverRecordShop; }
void MajorFestivalsChapterModel::CountPurchase(int32_t offer) { S().serverRecordShop[offer]++; }

std::vector<int32_t> MajorFestivalsChapterModel::GoodsToCome()
{
    std::vector<int32_t> all;
    for (const auto& [offer, bought] : S().serverRecordShop) {
        auto arrived = std::ranges::count(*S().deliveredGoods, offer);
        for (auto i = arrived; i < bought; i++) all.push_back(offer);
    }
    return all;
}

void MajorFestivalsChapterModel::NoteArrival(int32_t offer) { S().deliveredGoods->push_back(offer); }

void MajorFestivalsChapterModel::ClearServerRecordData()
{
    S().serverRecordTask.clear();
    S().serverRecordShop.Clear();
}
