#include "game/features/raids/PlunderFightingMgr.h"

#include "engine/core/Random.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"

void PlunderFightingMgr::Idle(MapObject& fighter)
{
    if (IsFighting()) return SquadFight::Idle(fighter);
    if (PlunderInProgressModel::MayCollect() && GetMonsterFightingCamp(fighter) == FightingCamp::PlayerCamp) {
        fighter.ai.MonsterAIForPlunder();
    }
}

void PlunderFightingMgr::Collected(MapObject& fighter, MapObject& source)
{
    if (!PlunderInProgressModel::MayCollect()) return;
    const MapObjectData* item = source.harvest.Row()->outputItems.GetOutputResult();
    if (!item) return;
    const MonsterAttributesData* skills = fighter.worker.Attributes();
    int32_t luck = skills ? skills->collectCritRate : 0;  // out of 10000
    bool isDouble = luck > 0 && luck > engine::Random::Shared().Int(0, 10001);
    constexpr int32_t doubleHarvestText = 29300032;
    if (isDouble) AnimMgr::PlayFirstLevelTipFromMap(doubleHarvestText, fighter.TipPosition());
    PlunderInProgressModel::CollectedAnItem(*item, isDouble ? 2 : 1, source);
}
