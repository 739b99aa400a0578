#include "game/map/MapMgr.h"

#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/loot/TrophyBallMgr.h"

COMPONENT(MapMgr)

void MapMgr::Created()
{
    PlayerData::Event_DiamondChange().Add(this, &SpentGems::DiamondChange);
    Event_MapInitialzeLoadFinish().Add(this, &TrophyBallMgr::InitTrophyBalls);
    Event_MapInitialzeLoadFinish().Add(this, &BatterballMgr::GenerateBatterBalls);
    Event_MapInitialzeLoadFinish().Add(this, &LeafMgr::MapMgrInitializeLoadFinishHandler);
    for (auto* change : {&Event_AddMonsterWhenGameProgress(), &Event_RemoveMonsterWhenGameProgress()}) {
        change->Add(this, [](MapObject*) { DelayTriggerControlMonsterLimit(); });
    }
}

void MapMgr::Update()
{
    ControlMonsterLimit();
    MonsterRelatedUpdate();
    UpdateMapObjects();
}

void MapMgr::OpenBaseCamp()
{
    LeaveMapFor(GameState::MainSceneMode);
    SetCurrentChapterIndex(GlobalVariable::BASE_CAMP);
    LoadMapInitialzeData(Island());
}

// ---- time on the map

void MapMgr::AllEntityTimerPause()
{
    Debug::Log("暂停所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeout(true);
        }
    }
    LeafMgr::Pause();
}

void MapMgr::AllEntityTimerRecovery()
{
    Debug::Log("开始进行所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeRecovery(true);
        }
    }
    LeafMgr::Resume();
}
