#include "game/features/raids/PlunderFightingMgr.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"

void PlunderFightingMgr::Idle(MapObject& fighter)
{
    if (IsOn()) return SquadFight::Idle(fighter);
    if (PlunderInProgressModel::MayCollect() && CampOf(fighter) == FightingCamp::PlayerCamp) {
        fighter.ai.MonsterAIForPlunder();
    }
}

void PlunderFightingMgr::Collected(MapObject& fighter, MapObject& source)
{
    if (!PlunderInProgressModel::MayCollect()) return;
    const MapObjectData* item = source.harvest.Row()->outputItems.GetOutputResult();
    if (!item) return;
    const MonsterAttributesData* skills = fighter.worker.Attributes();
    int32_t luck = skills ? skills->collectCritRate : 0;
    bool isDouble = luck > 0 && luck > engine::Random::Shared().Int(0, 10001);
    constexpr int32_t doubleHarvestText = 29300032;
    if (isDouble) AnimMgr::PlayFirstLevelTipFromMap(L10NMgr::GetText(doubleHarvestText), fighter.TipPosition());
    PlunderInProgressModel::CollectedAnItem(*item, isDouble ? 2 : 1, source);
}

void PlunderFightingMgr::KeepApart()
{
    constexpr float width = 1.45f, height = 1.7f;  // of a dragon with its life bar
    constexpr float speed = 1.5f;                  // at which two dragons move apart
    if (!IsOn()) return;
    std::vector<MapObject*> standing;
    for (FightingCamp camp : {FightingCamp::PlayerCamp, FightingCamp::EnemyCamp}) {
        for (const Member& one : SquadOf(camp)) {
            if (one.hasEntered && one.fighter && one.fighter->body.CurrentHP() > 0)
                standing.push_back(one.fighter.Get());
        }
    }
    for (size_t i = 0; i < standing.size(); i++) {
        for (size_t k = i + 1; k < standing.size(); k++) {
            Node &one = *standing[i]->node, &other = *standing[k]->node;
            Vec3 way = other.WorldPosition() - one.WorldPosition();
            float distance = Vec2(way.x / width, way.y / height).Length();
            if (distance >= 1) continue;
            Vec2 direction = distance > 0 ? way.XY().Unit() : Vec2(0, -1);
            Vec2 step = direction * std::min(speed * Time::Delta(), (1 - distance) / 2);
            one.SetWorldPosition(one.WorldPosition() - Vec3(step.x, step.y));
            other.SetWorldPosition(other.WorldPosition() + Vec3(step.x, step.y));
        }
    }
}
