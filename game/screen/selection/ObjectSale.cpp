#include "game/screen/selection/ObjectSale.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"
#include "game/purse/Currency.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/Words.h"

namespace {

constexpr int32_t firstLevel = 6;  // from which the player may sell and destroy
constexpr int32_t lastMonsterText = 23200005, lastBedText = 23200006;

// Removes the object from the map and tells the server.
void Remove(MapObject& object)
{
    if (object.IsMonster()) object.SwitchStatusToIdle();  // so that it lays down what it carries
    ObjectReport report;
    if (object.IsGroundObject()) {
        report.Remove(object);
    } else if (object.IsMonster()) {
        DataConvert::DelMonsterToServer(object);
    }
    MapMgr::RemoveMapObjectEntity(object);
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
}

}  // namespace

bool ObjectSale::IsOpen() { return PlayerData::Level() >= firstLevel; }

bool ObjectSale::CheckCanRemove(const MapObject& object)
{
    auto refuse = [](int32_t why, auto... values) {
        AnimMgr::PlayThirdLevelTip(why, values...);
        return false;
    };
    if (!IsOpen()) return refuse(Words::OpensAtLevel, firstLevel);
    if (!OnIsland()) return true;
    auto isLast = [](const MapMgr::ObjectList& all) {  // not counting those that are vanishing already
        return std::ranges::count_if(all, [](const MapObject* one) { return !one->IsVanishing(); }) <= 1;
    };
    if (object.IsMonster() && isLast(MapMgr::GetAllMonster())) return refuse(lastMonsterText);
    if (object.ObjectType() == MapObject::SleepBuilding_ObjectType && isLast(MapMgr::SleepBuildingList())) {
        return refuse(lastBedText);
    }
    return true;
}

void ObjectSale::Sell(MapObject& object)
{
    SoundMgr::PlaySellAndKill();
    int32_t id = object.Id(), price = object.BasicData().price;
    Debug::Log(engine::ToText(price));
    // Negative if bought gold exceeds the ceiling.
    int32_t room = PlayerData::GoldCeiling() - PlayerData::CurrentGold();
    int32_t gold = std::clamp(room, 0, price);
    Currency::TellIfNoRoom(DirectModificationDataID::Gold, price);
    if (room >= 0) {
        Counter* counter = ActiveBars::Find(DirectModificationDataID::Gold);
        if (counter && gold > 0) counter->PlayFlyInAnimationFromMap(object, gold);
        // The protocol has no value for sales; ECMT_BUY_LEVEL_TIME also stands for other changes of gold.
        PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_MONEY, GameProto::ECMT_BUY_LEVEL_TIME, gold);
    }
    AnimMgr::PlayFirstLevelTipFromMap(Format("+{0}", price), object.TipPosition());
    Remove(object);
    Debug::Log("Plunder", Format("出售该物品一个物品ID为：{0}", id));
}

void ObjectSale::Destroy(MapObject& object)
{
    SoundMgr::PlaySellAndKill();
    // Otherwise a working dragon would walk on while it vanishes.
    if (object.IsMonster()) object.SwitchStatusToIdle();
    VFXMgr::PlayBatterballVFX(object.node->WorldPosition(), "MapEffect");
    object.Vanish([&object] {
        int32_t id = object.Id();
        AnalyticsModel::UserDefineEvent(SelfEvent::BASECAMP_DELETE_ITEM, Format("{0}", id));
        Remove(object);
        Debug::Log("Plunder", Format("摧毁该物品一个物品ID为：{0}", id));
    });
}
