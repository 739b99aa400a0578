#include "game/map/merge/MergeMgr.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

struct State {
    bool isOverlappingMerge = false;
    bool isContinuousMerge = true;
    bool generateSpecialDisabled = false;
    int32_t continuousMergCount = 0;
};
engine::PerGame<State> S;

}  // namespace

bool MergeMgr::IsOverlappingMerge() { return OnIsland() && S().isOverlappingMerge; }
void MergeMgr::SetIsOverlappingMerge(bool on) { S().isOverlappingMerge = on; }
bool MergeMgr::IsContinuousMerge() { return !OnIsland() || S().isContinuousMerge; }
void MergeMgr::SetIsContinuousMerge(bool on) { S().isContinuousMerge = on; }
bool MergeMgr::GenerateSpecialDisabled() { return S().generateSpecialDisabled; }
void MergeMgr::SetGenerateSpecialDisabled(bool on) { S().generateSpecialDisabled = on; }

bool MergeMgr::IsObjectTypeEqual(const MapObject* ori, const MapObject* tar)
{
    if (!ori || ori == tar) return false;
    if (ori->ObjectType() != tar->ObjectType() || ori->Level() != tar->Level()) return false;
    return CanMerge(tar->Id(), ori->Id());
}

bool MergeMgr::CanMerge(int32_t entityID, int32_t checkID)
{
    if (entityID == checkID) return true;
    const MergeEventData* rule = TableDataMgr::GetSingleMergeEventData(entityID);
    return rule && std::find(rule->mergeList.begin(), rule->mergeList.end(), checkID) != rule->mergeList.end();
}

bool MergeMgr::CanMerge(const MapObject* ori, const MapObject* tar) { return !ori->WasOpened() && !tar->WasOpened(); }

bool MergeMgr::IsLevelMax(int32_t id) { return !TableDataMgr::GetSingleMergeEventData(id); }

bool MergeMgr::IsExistSameTypeObject(const std::vector<MapGrid*>& grids, const MapObject* selectObj)
{
    return std::any_of(grids.begin(), grids.end(),
                       [selectObj](const MapGrid* cell) { return IsObjectTypeEqual(cell->entity.Get(), selectObj); });
}

bool MergeMgr::IsFirstClassDragonEgg(int32_t id) { return id >= 50000 && id <= 59999 && id % 10 == 2; }

bool MergeMgr::CoverAreaNotValid(const std::vector<MapGrid*>& grids)
{
    return std::any_of(grids.begin(), grids.end(), [](const MapGrid* cell) {
        const MapObject* occupant = cell->entity.Get();
        if (occupant && (occupant->IsUnderAttack() || !occupant->BasicData().canDrag ||
                         occupant->currentMergeState == MergeState::MergeAnimation)) {
            return true;
        }
        return cell->Status() != MapGridState::UnlockAndCured && !(occupant && IsCoverAreaAllCured(*occupant));
    });
}

bool MergeMgr::IsCoverAreaAllCured(const MapObject& object)
{
    std::vector<MapGrid*> cells = MapCells::GetMapGridDatas(object.StaticPos(), object.Area());
    return std::all_of(cells.begin(), cells.end(),
                       [](const MapGrid* cell) { return cell->Status() == MapGridState::UnlockAndCured; });
}

void MergeMgr::AddScore(int32_t value)
{
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP, GameProto::ECMT_SYNTHESIS_THINGS, value);
}

int32_t MergeMgr::ContinuousMergCount() { return S().continuousMergCount; }
void MergeMgr::SetContinuousMergCount(int32_t count) { S().continuousMergCount = count; }

// The landing of an object that already merges must not end the chain to which its merge belongs.
void MergeMgr::BeginChain(const MapObject& object)
{
    if (object.currentMergeState != MergeState::MergeAnimation) SetContinuousMergCount(0);
}

void MergeMgr::ShowContinuousMergeCount(int32_t count, Point point)
{
    if (count > 1) BatterballMgr::AddBatterBall(count, point);
    Debug::Log(engine::Format("ContinuousMergCount {0} {1}", count, point.ToString()));
}
