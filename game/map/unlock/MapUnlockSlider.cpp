#include "game/map/unlock/MapUnlockSlider.h"

#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/unlock/AreaAnalytics.h"
#include "game/map/unlock/AreaOffer.h"
#include "game/map/unlock/MapUnlock.h"
#include "game/map/unlock/MonsterPowerUnlockTipUICtrl.h"
#include "game/map/unlock/SpentGems.h"
#include "game/tables/MapRows.h"

using Type = MapUnlockDataType;

constexpr int32_t gemsSpentText = 30800001, dragonPowerText = 22700006;

COMPONENT(MapUnlockSlider)

void MapUnlockSlider::OnTake()
{
    unlockTipButton->click.Add(this, &MapUnlockSlider::OnUnlockTipButtonClick);
    unlockButton->click.Add(this, &MapUnlockSlider::OnUnlockButtonClick);
}

void MapUnlockSlider::InitData(Point cell, const MapUnlockData& area)
{
    data = &area;
    isUnLockable = false;
    bool byGems = area.type == Type::ConsumeDiamondUnlock;
    lockTipText->SetText(byGems ? gemsSpentText : dragonPowerText);
    unlockTipButtonImage->sprite = Sprites::Get(byGems ? "button_cost_diamond_total" : "button_monster_power");
    node->SetWorldPosition(MapCells::GetWorldPosByPointCenter(cell));
    LateUpdate();  // the sign may be drawn before its first LateUpdate
    lockGroup->SetActive(false);
    unlockGroup->SetActive(false);
    if (area.type == Type::None) return;
    if (byGems) {
        SpentGems::Event_CostDiamondTotal().Add(this, [this] { Refresh(); });
    } else {
        MapRegistry::Event_BiologicalPowerChange().Add(this, [this](int32_t) { Refresh(); });
    }
    Refresh();
}

void MapUnlockSlider::LateUpdate() { node->SetScale(CameraGestureMgr::Instance()->SignScale()); }

void MapUnlockSlider::Refresh()
{
    bool byGems = data->type == Type::ConsumeDiamondUnlock;
    int32_t value = byGems ? SpentGems::CostDiamondTotal() : MapRegistry::BiologicalPower();
    int32_t target = byGems ? data->consume : data->count;  // areas that need a purchase need dragon power, too
    // The total of spent gems falls again when the server refuses a request, whose gems then come back.
    if (isUnLockable && (!byGems || value >= target)) return;
    isUnLockable = value >= target;
    lockGroup->SetActive(!isUnLockable);
    unlockGroup->SetActive(isUnLockable);
    if (!isUnLockable) {
        slider->SetValue(float(value) / float(target));
        powerProgressText->SetText(Format("{0}/{1}", value, target));
        return;
    }
    bool isBought = data->type == Type::RechargeUnlock || data->type == Type::WhateverRechargeOrReachLevel;
    unlockButtonImage->sprite = Sprites::Get(isBought ? "button_unlock_vip_grid" : "button_unlock_grid");
    Tweens::Kill(unlockGroup);
    unlockGroup->SetScale(1);
    Tweens::To(unlockGroup, Scale, 1.2f, 1).Loops(-1, Loop::BackAndForth).Delay(engine::Random::Shared().Float(1, 2));
}

void MapUnlockSlider::OnUnlockTipButtonClick()
{
    if (data->type != Type::ConsumeDiamondUnlock) return MonsterPowerUnlockTipUICtrl::Open(*data);
    SpentGems::RequestCostDiamondTotal(Alive(this, [this] { ShowUnlockHighEndArea(); }));
}

void MapUnlockSlider::OnUnlockButtonClick()
{
    const Type type = data->type;
    const bool byLevel = type == Type::WhateverRechargeOrReachLevel && PlayerData::Level() >= Free_Unlock_Level;
    if (type == Type::ConsumeDiamondUnlock) {
        // Prices count as spent while their answers are due. The server may still refuse them, so its total decides.
        SpentGems::RequestCostDiamondTotal(Alive(this, [this] {
            if (isUnLockable) MapUnlock::RunUnlock(data->id, false);
        }));
    } else if (type == Type::MonsterPowerUnlock || byLevel) {
        MapUnlock::RunUnlock(data->id, byLevel);  // also returns this sign to its pool
        if (type == Type::MonsterPowerUnlock) Deeds::Tell({Deed::AreaOpened});
    } else {
        AnalyticsModel::UserRightEvent(AnalyticsModel::Event_Click_Advanced_Area_UnlockSlider, "高端地ID",
                                       engine::ToText(data->id));
        ShowUnlockHighEndArea();
    }
}

void MapUnlockSlider::ShowUnlockHighEndArea()
{
    AreaAnalytics::Looked(data->id);
    AreaOffer::Open(*data);
}
