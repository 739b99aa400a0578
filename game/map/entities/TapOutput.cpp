#include "game/map/entities/TapOutput.h"

#include <network.pb.h>

#include "engine/core/Dict.h"
#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/MapRules.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"
#include "game/purse/Currency.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using engine::Random;
using engine::Vec3;

using ID = DirectModificationDataID;

namespace {

constexpr int32_t tooManyGemsText = 22900034;

// Values of TapEventData::outputType.
enum OutputType { Things = 1, Money = 2, Both = 3 };

void ShowGain(int32_t amount, Vec3 place, const Color& color)
{
    AnimMgr::PlayFirstLevelTipFromMap("+" + engine::ToText(amount), place, {FirstLevelTip::Default_MapTip_Size, color});
}

using Counts = engine::Dict<int32_t, int32_t>;

void Collect(const OutputData& items, Counts& counts)
{
    if (const MapObjectData* row = items.GetOutputResult()) counts[row->id]++;
}

// All objects of a kind come one after another.
std::vector<int32_t> Roll(const TapEventData& row)
{
    Counts counts;
    for (int32_t i = MapObject::Draw(row.mainOutputCount); i > 0; i--) Collect(row.mainOutputList, counts);
    // The first draw only decides whether the player gets more; its result is discarded.
    const std::vector<int32_t>& more = row.otherOutputCount;
    if (row.otherOutputList.GetOutputResult() && more.size() == 2 && Random::Shared().Int(more[0], more[1]) > 0) {
        int32_t done = 0;
        do {
            Collect(row.otherOutputList, counts);
            done++;
        } while (done < MapObject::Draw(more));  // draws a new limit after each object
    }
    if (row.extraOutputRate > Random::Shared().Int(0, 10001)) Collect(row.extraOutputList, counts);
    std::vector<int32_t> ids;
    for (const auto& [id, count] : counts) ids.insert(ids.end(), size_t(count), id);
    return ids;
}

void Note(SelfEvent event, int32_t id) { AnalyticsModel::UserDefineEvent(event, id); }

void NoteMaterial(int32_t chest, int32_t amount)
{
    const char* origin = chest == MapObject::OBJECT_TYPE_DAILY_CHEST      ? "来自每日宝箱 count = "
                         : chest == MapObject::OBJECT_TYPE_PREDERENTI_BOX ? "来自幸运礼盒 count = "
                                                                          : nullptr;
    if (!origin) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_GET_EVOLOV_MAT, origin + engine::ToText(amount));
}

// Tells the server how much of a currency a chapter has given.
void ChapterAddPlayData(int32_t type, int32_t value)
{
    GameProto::Level_add_data_event event;
    event.set_level(uint32_t(MapBuild::CurrentChapterIndex()));
    event.set_type(GameProto::DATA_TYPE(type));
    event.set_add_value(uint32_t(value));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_LEVEL_ADD_DATA, &event);
}

// Whether taps on this kind of object need a free cell. Some kinds only give objects that need none.
bool NeedsCells(const MapObjectData& kind)
{
    switch (kind.objectType) {
        case MapObject::OBJECT_TYPE_PURIFY_BALL:
        case MapObject::OBJECT_TYPE_MAGIC_CAVE:
        case MapObject::OBJECT_TYPE_FOGGY_MOUNTAIN:
            return false;
        case MapObject::OBJECT_TYPE_PURIFY_GOD_TREE:
            return kind.id == MapObject::OBJECT_ID_PURIFY_GOD_TREE_MAX;  // only the greatest also gives seeds
        default:
            return kind.id != MapObject::OBJECT_ID_CLOUD_2 && kind.id != MapObject::OBJECT_ID_RAIN_CLOUD &&
                   kind.id != MapObject::OBJECT_ID_STARLIGHT_CLOUD;
    }
}

}  // namespace

TapOutput::TapOutput(const MapObject& object)
    : kind(object.BasicData()),
      cell(object.InstantPos()),
      position(object.node->WorldPosition()),
      middle(object.body.HitPosition()),
      head(object.TipPosition())
{
}

void TapOutput::FlyToCounter(int32_t currency, int32_t amount) const
{
    if (Counter* counter = ActiveBars::Find(currency)) counter->PlayFlyInAnimationFromMap(kind.id, middle, amount);
}

void TapOutput::Refuse(int32_t textId) const { AnimMgr::PlayFirstLevelTipFromMap(textId, head); }

bool TapOutput::IsFull(int32_t id) const
{
    std::optional<Currency> currency = Currency::Find(id);
    if (!currency || !currency->ceiling || currency->held(id) < currency->ceiling()) return false;
    Refuse(currency->noRoomText);
    return true;
}

bool TapOutput::IsFull(const TapEventData& row) const { return row.outputType == Money && IsFull(row.itemType); }

bool TapOutput::HasRoom(const TapEventData& row) const
{
    if (row.outputType != Things || row.outputInBubble || !NeedsCells(kind) || MapSearch::HasEmptyPlot()) return true;
    Refuse(Words::NoRoom);
    return false;
}

void TapOutput::Give(const TapEventData& row, ObjectReport& report) const
{
    if (row.outputType != Money) PutOut(row, report);
    if (row.outputType == Things || row.outputCount.size() != 2) return;
    int32_t amount = Random::Shared().Int(row.outputCount[0], row.outputCount[1]);
    if (amount > 0 && !IsFull(row.itemType)) Pay(row.itemType, amount, report);
}

void TapOutput::PutOut(const TapEventData& row, ObjectReport& report) const
{
    std::vector<int32_t> ids = Roll(row);
    bool isDaily = kind.objectType == MapObject::OBJECT_TYPE_DAILY_CHEST;
    if (isDaily) Note(SelfEvent::DAILY_RANK_CHEST_ITEM_CLICK_BE_BASE_CAMP_VALUE_CHEST_ID, kind.id);
    for (int32_t id : ids) {
        if (isDaily) Note(SelfEvent::DAILY_RANK_CHEST_OUTPUT_ITME_VALUE_OUTPUT_ITEM_ID, id);
    }
    if (!row.outputInBubble) {
        Deliver(ids, position, report);
    } else if (!ids.empty()) {
        report.AddFloating(TrophyBallMgr::AddTrophyBall(cell, ids));
    }
}

void TapOutput::Pay(int32_t id, int32_t amount, ObjectReport& report) const
{
    std::optional<Currency> currency = Currency::Find(id);
    if (!currency || !currency->report) return;
    if (currency->ceiling) return Fill(*currency, amount, report);
    if (currency->isInBackpack) {
        if (id == ID::EvolutionaryMaterial) NoteMaterial(kind.objectType, amount);
        return BackpackModel::BackPackAddNoCheck(id, amount, MapCells::GetWorldPosByPointCenter(cell), kind.id);
    }
    if (id == ID::Gem && !MapRules::Here().CountGemsIfAllowed(amount)) return Refuse(tooManyGemsText);
    FlyToCounter(id, amount);
    if (id == ID::Exp) {
        AnimMgr::PlayExpFirstLevelTip(amount, head);
        SoundMgr::PlayGetScore();
        return PlayerModel::ChangePlayerDataSendServer(id, GameProto::ECMT_CLICK_INTEGRAL_PROPS, amount);
    }
    ShowGain(amount, head, currency->gainColor);
    currency->change(id, amount);
    PlayerModel::Request_UpdatePlayerData(id, GameProto::ECMT_CLICK_DIAMOND_PROPS, amount);
}

void TapOutput::Fill(const Currency& currency, int32_t amount, ObjectReport& report) const
{
    const int32_t gain = std::clamp(currency.ceiling() - *currency.held(currency.id), 0, amount);
    const bool isWhole = gain == amount;
    if (gain > 0) {
        FlyToCounter(currency.id, gain);
        ShowGain(gain, head, currency.gainColor);
        // A gain that the limit cuts short is given and reported as on the island, wherever the player is.
        const bool isTestMap = GlobalVariable::GameState() == GameState::TestChapter;
        if (isTestMap && isWhole) return;  // the developers' test map only shows the gain
        currency.change(currency.id, gain);
        auto* tell = InChapter() && isWhole ? &ChapterAddPlayData : currency.report;
        tell(currency.id, gain);
    }
    if (isWhole) return;
    const MapObjectData* spilled = TableDataMgr::GetSingleMapObjectData(currency.spilledObject);
    MapPlacing::Dropped dropped = MapPlacing::OutPutOneMapObject(position, *spilled, amount - gain);
    if (dropped.onGrid) report.Add(*dropped.onGrid);
    if (!dropped.noRoom) return;
    MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(spilled->id), .x = cell.x, .y = cell.y};
    ball.object_list = {{.id = spilled->id, .remain_amount = amount - gain}};
    report.AddFloating(TrophyBallMgr::AddTrophyBallEntity(position, std::move(ball)));
}
