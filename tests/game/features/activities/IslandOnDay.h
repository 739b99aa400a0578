#pragma once
#include "game/account/AntiAddictionMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/net/NetAPI.h"
#include "game/storage/LocalCache.h"
#include "tests/game/map/SmallMap.h"

// A small island on some day of the year 2027, with the activities that the server has on then.
struct IslandOnDay : SmallMap {
    explicit IslandOnDay(int day) : SmallMap({"....."})
    {
        constexpr int64_t newYear = 1798761600;
        int64_t now = newYear + 86400 * (day - 1);
        GlobalVariable::SetGameState(GameState::MainSceneMode);
        server.SetClock(now * 1000);
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        LocalCache::Init(PlayerData::UserID());
        AntiAddictionMgr::Initialize(true, true);
        ActivityTaskUIModel::Init();
        ActivityTaskUIModel::SendServerToGetAllActivityData();
        Step(0.1);
    }
};
