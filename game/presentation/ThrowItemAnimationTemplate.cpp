#include "game/presentation/ThrowItemAnimationTemplate.h"

#include "engine/core/Random.h"
#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"

COMPONENT(ThrowItemAnimationTemplate)

namespace {
struct State {
    ComponentPool<ThrowItemAnimationTemplate> pool{"ThrowItemAnimationTemplate"};
};
PerGame<State> S;
}  // namespace

void ThrowItemAnimationTemplate::ThrowTicketFrom(const MapObject& from)
{
    ThrowItemAnimationTemplate* thrown = S().pool.GetInstance();
    if (!thrown) return;
    const Vec3 place = from.Figure()->WorldPosition();
    const float aside = engine::Random::Shared().Int(0, 10) < 6 ? -2 : 2;
    thrown->icon->SetSprite(ComUtil::GetSprite(DirectModificationDataID::ActivityTicket));
    thrown->node->SetWorldPosition(place);
    Tweens::Path(thrown->node, engine::WorldPosition, {place + Vec3(0, 1.5f), place + Vec3(aside, 0)}, 1)
        .OnComplete(thrown, [thrown] { thrown->FlyToCounter(); });
}

void ThrowItemAnimationTemplate::FlyToCounter()
{
    if (const Counter* counter = ActiveBars::Find(DirectModificationDataID::Exp)) {
        AnimMgr::PlayTipFlyAnimation({.startPos = node->WorldPosition(),
                                      .iconName = engine::ToText(DirectModificationDataID::ActivityTicket),
                                      .startFromMap = true,
                                      .endPos = counter->node->WorldPosition()});
    }
    S().pool.RecycleInstance(this);
}

void ThrowItemAnimationTemplate::RecycleAll()
{
    for (ThrowItemAnimationTemplate* thrown : S().pool.GetOutPoolList()) S().pool.RecycleInstance(thrown);
}
