#include "game/map/entities/TapOutput.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/ComUtil.h"
#include "game/core/Currency.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/shop/BackpackModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/SoundMgr.h"
#include "game/screen/Counter.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Random;
using engine::Vec3;

using ID = DirectModificationDataID;

// A currency of which the player can only keep so much.
struct TapOutput::Store {
    int32_t id;
    int32_t (*amount)();
    int32_t (*ceiling)();
    int32_t fullText;
    int32_t spilled;  // the object that holds the rest
    Color color;
};
const TapOutput::Store TapOutput::gold{ID::Gold,
                                       PlayerData::CurrentGold,
                                       PlayerData::GoldCeiling,
                                       22900005,
                                       MapObject::OBJECT_ID_SPILLING_COIN,
                                       FirstLevelTip::Default_MapTip_Color};
const TapOutput::Store TapOutput::stone{ID::Stone,
                                        PlayerData::CurrentStone,
                                        PlayerData::StoneCeiling,
                                        22900006,
                                        MapObject::OBJECT_ID_SPILLING_STONE,
                                        FirstLevelTip::OreStone_MapTip_Color};

namespace {

enum OutputType { Things = 1, Money = 2, Both = 3 };

constexpr int32_t noRoomText = 22900011;

void ShowGain(int32_t amount, Vec3 place, const Color& color)
{
    AnimMgr::PlayFirstLevelTipFromMap("+" + engine::ToText(amount), place, {FirstLevelTip::Default_MapTip_Size, color});
}

void Collect(const OutputData& items, std::vector<int32_t>& ids)
{
    if (const MapObjectData* row = items.GetOutputResult()) ids.push_back(row->id);
}

std::vector<int32_t> Roll(const TapEventData& row)
{
    std::vector<int32_t> ids;
    for (int32_t i = MapObject::Draw(row.mainOutputCount); i > 0; i--) Collect(row.mainOutputList, ids);
    // The first draw only tells whether there is more.
    if (row.otherOutputList.GetOutputResult() && MapObject::Draw(row.otherOutputCount) > 0) {
        int32_t done = 0;
        do Collect(row.otherOutputList, ids);
        while (++done < MapObject::Draw(row.otherOutputCount));
    }
    if (row.extraOutputRate > Random::Shared().Int(0, 10000)) Collect(row.extraOutputList, ids);
    return ids;
}

void Note(SelfEvent event, int32_t id) { AnalyticsModel::UserDefineEvent(event, id); }

void ReportMaterial(const char* origin, int32_t amount)
{
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_GET_EVOLOV_MAT, origin + engine::ToText(amount));
}

// What a chapter gives is counted there.
void ChapterAddPlayData(int32_t type, int32_t value)
{
    GameProto::Level_add_data_event event;
    event.set_level(uint32_t(ChapterModel::CurrentChapterIndex()));
    event.set_type(GameProto::DATA_TYPE(type));
    event.set_add_value(uint32_t(value));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_LEVEL_ADD_DATA, &event);
}

// Some give only what needs no cell, and the wind does not wait for one.
bool NeedsCells(const MapObjectData& kind)
{
    switch (kind.objectType) {
        case MapObject::OBJECT_TYPE_PURIFY_BALL:
        case MapObject::OBJECT_TYPE_MAGIC_CAVE:
        case MapObject::OBJECT_TYPE_FOGGY_MOUNTAIN:
        case MapObject::OBJECT_TYPE_WIND_GIFT:
        case MapObject::OBJECT_TYPE_PURIFY_GOD_TREE:
            return false;
        default:
            return kind.id != MapObject::OBJECT_ID_CLOUD_2 && kind.id != MapObject::OBJECT_ID_RAIN_CLOUD;
    }
}

}  // namespace

TapOutput::TapOutput(const MapObject& object)
    : kind(object.BasicData()),
      cell(object.InstantPos()),
      position(object.node->WorldPosition()),
      head(object.TipPosition())
{
}

void TapOutput::FlyToCounter(int32_t currency, int32_t amount) const
{
    if (Counter* counter = Currency::CounterOf(currency)) counter->PlayFlyInAnimationFromMap(kind.id, position, amount);
}

void TapOutput::Refuse(int32_t textId) const { AnimMgr::PlayFirstLevelTipFromMap(L10NMgr::GetText(textId), head); }

bool TapOutput::IsFull(const Store& store) const
{
    if (store.amount() < store.ceiling()) return false;
    Refuse(store.fullText);
    return true;
}

bool TapOutput::IsGoldFull() const { return IsFull(gold); }
bool TapOutput::IsStoneFull() const { return IsFull(stone); }

bool TapOutput::HasRoom(const TapEventData& row) const
{
    if (row.outputType == Money && row.itemType == ID::Gold) return !IsGoldFull();
    if (row.outputType == Money && row.itemType == ID::Stone) return !IsStoneFull();
    if (row.outputType != Things || row.outputInBubble || !NeedsCells(kind) || MapSearch::HasEmptyPlot()) return true;
    Refuse(noRoomText);
    return false;
}

void TapOutput::Give(const TapEventData& row, ObjectReport& report) const
{
    if (row.outputType != Money) PutOut(row, report);
    if (row.outputType == Things || row.outputCount.size() != 2) return;
    int32_t amount = Random::Shared().Int(row.outputCount[0], row.outputCount[1]);
    if (amount > 0) Pay(row.itemType, amount, report);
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

void TapOutput::Pay(int32_t itemType, int32_t amount, ObjectReport& report) const
{
    switch (itemType) {
        case ID::Gold:
            return IsGoldFull() ? void() : ChangePlayerGoldData(amount, report);
        case ID::Stone:
            return IsStoneFull() ? void() : ChangePlayerStoneData(amount, report);
        case ID::Gem:
            if (InFestival()) return;
            if (InChapter()) {
                if (amount > ChapterModel::RemainingDiamondAcquisitions()) return;
                ChapterModel::CurrentChapterInfo()->get_diamond_count += amount;
            }
            FlyToCounter(itemType, amount);
            ShowGain(amount, head, FirstLevelTip::Diamond_MapTip_Color);
            return PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_DIAMOND,
                                                           GameProto::ECMT_CLICK_DIAMOND_PROPS, amount);
        case ID::Exp:
            FlyToCounter(itemType, amount);
            AnimMgr::PlayExpFirstLevelTip(amount, head);
            SoundMgr::PlayGetScore();
            return PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP,
                                                           GameProto::ECMT_CLICK_INTEGRAL_PROPS, amount);
        case ID::EvolutionaryMaterial:
            if (kind.objectType == MapObject::OBJECT_TYPE_DAILY_CHEST) ReportMaterial("来自每日宝箱 count = ", amount);
            if (kind.objectType == MapObject::OBJECT_TYPE_PREDERENTI_BOX)
                ReportMaterial("来自幸运礼盒 count = ", amount);
            return BackpackModel::BackPackAddNoCheck(itemType, amount, MapCells::GetWorldPosByPointCenter(cell),
                                                     kind.id);
        default:
            return;
    }
}

void TapOutput::ChangePlayerGoldData(int32_t amount, ObjectReport& report) const { Fill(gold, amount, report); }
void TapOutput::ChangePlayerStoneData(int32_t amount, ObjectReport& report) const { Fill(stone, amount, report); }

void TapOutput::Fill(const Store& store, int32_t amount, ObjectReport& report) const
{
    int32_t gain = std::min(amount, std::max(store.ceiling() - store.amount(), 0));
    if (gain > 0) {
        FlyToCounter(store.id, gain);
        ShowGain(gain, head, store.color);
        if (InChapter() && gain == amount) {
            ChapterAddPlayData(store.id, gain);
            PlayerModel::ChangePlayerData(PlayerDataType(store.id), gain);
        } else {
            PlayerModel::ChangePlayerDataSendServer(store.id, GameProto::ECMT_BUY_LEVEL_TIME, gain);
        }
    }
    if (gain == amount) return;
    const MapObjectData* spilled = TableDataMgr::GetSingleMapObjectData(store.spilled);
    MapPlacing::Dropped dropped = MapPlacing::OutPutOneMapObject(position, *spilled, amount - gain);
    if (dropped.onGrid) report.Add(*dropped.onGrid);
    if (!dropped.noRoom) return;
    MapObjectGameData ball{.id = TrophyBallMgr::GetTrophyBallID(store.spilled), .x = cell.x, .y = cell.y};
    ball.object_list = {{.id = store.spilled, .remain_amount = amount - gain}};
    report.AddFloating(TrophyBallMgr::AddTrophyBallEntity(position, std::move(ball)));
}
