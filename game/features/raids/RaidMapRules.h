#pragma once
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/map/MapRules.h"

// The rules of the opponent's island during a raid.
struct RaidMapRules : MapRules {
    bool CanUseObjects() const override
    {
        return PlunderInProgressModel::PlunderProgressState() != PlunderInProgressUIState::BattlePeriod;
    }
    MapObject* FindRaider(const MapObject& target) const override { return PlunderMgr::FindOneMonster(target); }
};
