#pragma once
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderMgr.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

// A new player on his island, with five dragons lined up for attacks.
struct Raid : TestGame {
    Raid()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        UIMgr::ShowUI(UIDef::MainUI);
        Until([] { return !MapMgr::IsMapInitialzeLoading(); });
        for (int32_t i = 0; i < 5; i++) MapMgr::AddMapObjectOnPosition(Point{10, 3 + i}, 50103 + i % 2);
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderBattleUI);
        PlunderUIModel::ShowMonsterTypeData(MonsterType::None);
        for (const LineUpDragon& dragon : std::vector(PlunderUIModel::Candidates().Shown())) {
            if (dragon) PlunderUIModel::Join(dragon);
        }
        PlunderUIModel::RefreshLineUpList();
        PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
    }
    void Start()
    {
        Show("PlunderUI");
        Tap("PlunderUI/plunderButton");
        ASSERT_TRUE(
            Until([] { return UIMgr::IsOpen(UIDef::PlunderInProgressUI) && !MapMgr::IsMapInitialzeLoading(); }));
    }
    void EnterArena()
    {
        PlayerData::SetVipScore(100'000);  // the arena is open to VIPs only
        Step(0.5);
        UIMgr::HideUI(UIDef::VIPLevelUpUI);
        Show("PlunderUI");
        Tap("PlunderUI/arenaUIButton");
        Tap("PlunderUI/enterContestButton");
    }
    void SendAll()
    {
        for (const LineUpDragon& dragon : PlunderInProgressModel::MonsterList()) {
            if (dragon) PlunderInProgressModel::AddChoiceMonster(dragon);
        }
        PlunderInProgressModel::DragEndPutDownMonster(MapMgr::MonsterHaverstList().front()->node->WorldPosition().XY());
    }
    MapObject* FirstHarvester()  // waits until one of the player's dragons harvests
    {
        MapObject* first = nullptr;
        Until([&] {
            for (const auto& member : PlunderMgr::Fight().SquadOf(FightingCamp::PlayerCamp)) {
                if (member.fighter->CurrentStatus() == StatusName::Collecting) first = member.fighter.Get();
            }
            return first;
        });
        return first;
    }
};
