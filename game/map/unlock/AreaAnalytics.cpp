#include "game/map/unlock/AreaAnalytics.h"

#include "engine/core/Format.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/core/PlayerData.h"
#include "game/map/unlock/MapUnlock.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapRows.h"

using engine::ToText;

namespace {

constexpr int32_t firstArea = MapUnlock::firstHighEndArea, lastArea = 504;

enum class Step { Pressed, PurchaseStarted, Unlocked };  // in the order of AttributionEvent

// Reports a step to the advertiser. The first area does not count, for it opens with any purchase.
void TellAdvertiser(int32_t areaId, Step step)
{
    if (areaId <= firstArea || areaId > lastArea) return;
    static constexpr const char* names[] = {"tap", "startPurchase", "unlock"};
    auto event = AttributionEvent(int32_t(AttributionEvent::Area502Pressed) + (areaId - 502) * 3 + int32_t(step));
    if (step == Step::Unlocked) {
        AttributionModel::SendAttributionEventNoRepeat(event);
    } else {
        AttributionModel::SendAttributionEventRepeat(event);
    }
    int32_t number = areaId - firstArea + 1;
    ZendraGameCallNative::EventTouTiaoCustomizeEvent(engine::Format("mland_{0}_{1}", number, names[size_t(step)]),
                                                     "player_level", ToText(PlayerData::Level()));
}

void HighEndOpened(const char* reason)
{
    AnalyticsModel::UserRightEvent(AnalyticsModel::Event_Unlock_Advanced_Area, "解锁原因", reason);
}

}  // namespace

void AreaAnalytics::Looked(int32_t areaId)
{
    if (!PlayerProfile::LoadFristClickHighArea()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_CLICK_HIGH_AREA_LEVEL, PlayerData::Level());
        PlayerProfile::SaveFristClickHighArea(1);
    }
    if (areaId >= firstArea && areaId <= lastArea) {
        // Despite its name, MAP_UNLOCK also counts these looks, with the numbers 1 to 4.
        AnalyticsModel::UserDefineEvent(SelfEvent::MAP_UNLOCK, areaId - firstArea + 1);
    }
    TellAdvertiser(areaId, Step::Pressed);
}

void AreaAnalytics::PurchaseStarted(int32_t areaId)
{
    AnalyticsModel::UserRightEvent(AnalyticsModel::Event_Click_Advanced_Area_Goto_Recharge, "高端地ID", ToText(areaId));
    TellAdvertiser(areaId, Step::PurchaseStarted);
}

void AreaAnalytics::Bought(int32_t areaId) { TellAdvertiser(areaId, Step::Unlocked); }

void AreaAnalytics::Opened(const MapUnlockData& area, bool byLevel)
{
    switch (area.type) {
        case MapUnlockDataType::MonsterPowerUnlock:
            return AnalyticsModel::UserDefineEvent(SelfEvent::MAP_UNLOCK, area.id);
        case MapUnlockDataType::ConsumeDiamondUnlock:
            AnalyticsModel::UserDefineEvent(SelfEvent::MAP_BUY, area.id);
            AnalyticsModel::UserDefineEvent(SelfEvent::UNLOCK_FIRST_PIECE_HIGH_AREA_LEVEL, PlayerData::Level());
            return HighEndOpened("消耗钻石达到目标");
        case MapUnlockDataType::RechargeUnlock:
            return HighEndOpened("直接充值");
        case MapUnlockDataType::WhateverRechargeOrReachLevel:
            return HighEndOpened(byLevel ? "玩家等级达到目标" : "任意充值");
        default:
            return;
    }
}
