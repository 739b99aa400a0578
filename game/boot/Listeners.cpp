#include "game/boot/Listeners.h"

#include "engine/scene/Fields.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/vip-tasks/TaskModel.h"
#include "game/map/Deeds.h"

FIELDS(Listeners, Component)

void Listeners::Created()
{
    // These count what the player does. Some then give rewards or draw random numbers, so their order matters.
    for (auto* hear :
         {ActivityTaskUIModel::Hear, TaskModel::Hear, ExchangeActivityModel::Hear, MonsterMergeActivityModel::Hear,
          QitianleModel::Hear, TutorialMgr::Hear, EasterEggsModel::Hear}) {
        Deeds::Event_Told().Add(this, hear);
    }
}
