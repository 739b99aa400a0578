#include "game/map/entities/MonsterAI.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Tweens.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/AwakeMonsters.h"
#include "game/map/entities/Builder.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/fights/Fight.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/MapCamera.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Random;
using engine::Vec2;
using engine::Vec3;

void MonsterAI::ResetIdleTimer()
{
    idleTimer = 0;
    idleMoment = Random::Shared().Float(2.5f, 5.5f);
}

void MonsterAI::IdleStatusUpdate()
{
    if (object.fight) return object.fight->Idle(object);
    if (!object.IsMonster() && !object.IsZombies()) return;
    if (object.currentMergeState == MergeState::MergeAnimation) return;  // an evolution or a merge uses it
    idleTimer += engine::Time::Delta();
    if (idleTimer < idleMoment) return;
    ResetIdleTimer();
    bool isTestMap = GlobalVariable::GameState() == GameState::TestChapter;
    if (InChapter() || InFestival() || isTestMap)
        return object.IsMonster() ? MonsterAIForChapter() : ZombieAIForLevel();
    if (object.IsMonster() && OnIsland()) MonsterAIForBasecamp();
}

void MonsterAI::MonsterAIForBasecamp()
{
    if (LayDownWhatItCarries() || GoFighting()) return;
    if (object.worker.CurrentAP() < 1) {
        MapObject* home = AwakeMonsters::GetOneMapObjectToSleep();
        return home ? object.sleeper.GoTo(*home) : WanderOrRest();
    }
    if (Builder::LookForWork(object)) return;
    // At most a third of the dragons harvest by themselves, so that some are always about.
    int32_t busy = MonsterWork::GetHaverstAndTransporstMonsterCount();
    auto most = int32_t((MapRegistry::ActiveMonsterList().size() + 2) / 3);
    bool mayHarvest = GlobalVariable::AutoCollect() && busy < most && busy + 1 < MapCells::GetEmptyPlotCount();
    if (!mayHarvest || !GoHarvesting()) WanderOrRest();
}

void MonsterAI::MonsterAIForChapter()
{
    constexpr int32_t mostHarvesters = 2;
    if (LayDownWhatItCarries() || GoFighting()) return;
    bool mayHarvest = MonsterWork::GetHaverstAndTransporstMonsterCount() < mostHarvesters &&
                      MapCells::GetEmptyPlotCount() > mostHarvesters && !MapRegistry::MonsterHaverstList().empty();
    if (!mayHarvest) return WanderOrRest();
    GoHarvesting();
}

void MonsterAI::MonsterAIForPlunder()
{
    MapObject* source = MonsterWork::GetOneMapObjectToCollect(object.node->WorldPosition());
    if (source) return object.SpecifiedTargetObject(source);
    object.SetTargetPos(GetWanderPosition(object.node->WorldPosition()));
}

// Evil monsters attack objects or pollute land. The rates of their row decide what they try first; without a target for
// it they try the other. They never wander.
void MonsterAI::ZombieAIForLevel()
{
    const EnemyData* row = TableDataMgr::GetSingleEnemyData(object.Id());
    if (!row) return;
    bool fights = Random::Shared().Int(0, row->breakEventRate + row->polluteEventRate) < row->breakEventRate;
    MapObject* enemy = fights ? MonsterWork::GetOneMapObjectToAttackForZombies() : nullptr;
    MapObject* target = enemy ? enemy : MonsterWork::GetOneMapObjectToPollute();
    if (!target && !fights) target = MonsterWork::GetOneMapObjectToAttackForZombies();
    if (target) object.SpecifiedTargetObject(target);
}

// True as long as there is anything to destroy, even if no target was found this time. The dragon then does nothing.
bool MonsterAI::GoFighting()
{
    if (MapRegistry::MonsterAttackList().empty()) return false;
    MapObject* target = MonsterWork::GetOneMapObjectToAttackForMonster();
    if (target) object.SpecifiedTargetObject(target);
    return true;
}

bool MonsterAI::GoHarvesting()
{
    MapObject* source = MonsterWork::GetOneMapObjectToCollect();
    if (source) object.SpecifiedTargetObject(source);
    return source;
}

// The dragon takes its load to a free cell beside objects of the same kind, so that they can merge. Without a free cell
// it keeps the load and wanders. False when it carries nothing.
bool MonsterAI::LayDownWhatItCarries()
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(object.harvester.CollectArticleMapObject());
    if (!row) return false;
    auto room = MapSearch::GetPlacableGrids(object.InstantPos(), *row, {}, {}, MapSearch::Near::Same);
    if (room.empty()) {
        WanderOrRest();
    } else {
        object.SpecifiedTargetObject(room[0]->Vegetation().Get());
    }
    return true;
}

// Over cells that are not cured a dragon mostly stays where it is.
void MonsterAI::WanderOrRest()
{
    if (engine::Tweens::IsTweening(object.node)) return;  // a merge preview moves it
    const MapGrid* below = MapCells::GetMapGridData(object.InstantPos());
    const bool isCured = !below || below->Status() == MapGridState::UnlockAndCured;
    if (!isCured && Random::Shared().Int(0, 100) > 19) return;
    object.SetTargetPos(GetWanderPosition(object.node->WorldPosition()));
}

Vec3 MonsterAI::GetWanderPosition(Vec3 currentPos)
{
    Vec2 way = Random::Shared().InDisc();
    Vec2 place = currentPos.XY() + way.Unit() * (way.Length() + 4);
    if (const MapCamera* camera = MapCamera::Instance()) {
        const engine::Rect& range = camera->ViewRange();
        place.x = std::clamp(place.x, range.x, range.x + range.width);
        place.y = std::clamp(place.y, range.y, range.y + range.height);
    }
    return {place.x, place.y, 0};
}
