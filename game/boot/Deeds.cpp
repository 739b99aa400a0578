#include "game/boot/Deeds.h"

#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/vip-tasks/TaskModel.h"

// Those who count, each with a Hear() that picks what concerns it. Rewards and draws follow from some, so the order
// counts.
void Deeds::Tell(const Deed& deed)
{
    ActivityTaskUIModel::Hear(deed);
    TaskModel::Hear(deed);
    ExchangeActivityModel::Hear(deed);
    MonsterMergeActivityModel::Hear(deed);
    QitianleModel::Hear(deed);
    TutorialMgr::Hear(deed);
}
