#include "game/map/widgets/MonsterTip.h"

#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"
#include "game/ui/AtlasDef.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(MonsterTip, Component, animTran, tipIcon)

namespace {

constexpr float unitsOfTip = 0.013f;  // in the world
constexpr float turnTime = 0.5f, stayTime = 3;

struct State {
    ComponentPool<MonsterTip> MonsterTipPool{"MonsterTip"};
};
PerGame<State> S;

}  // namespace

float MonsterTip::Show(MapObject& monster, int32_t tipIndex)
{
    MonsterTip* tip = S().MonsterTipPool.GetInstance();
    tip->mapObject = &monster;
    tip->tipIcon->sprite = UISpriteAtlasMgr::LoadSprite(tipIndex == 0 ? "alert" : "confused", AtlasDef::Invade);
    tip->node->SetScale(unitsOfTip);
    tip->LateUpdate();
    tip->animTran->SetScale({0, 1, 1});
    Sequence()
        .Append(Tweens::To(tip->animTran, Scale, 1, turnTime).Ease(Ease::InOutBack))
        .Wait(stayTime)
        .Append(Tweens::To(tip->animTran, Scale, 0, turnTime).Ease(Ease::InOutBack))
        .OnComplete(tip, [tip] { tip->Hide(); });
    return 2 * turnTime + stayTime;
}

void MonsterTip::LateUpdate()
{
    if (!mapObject) return Hide();
    node->SetPosition(mapObject->TipPosition());
}

void MonsterTip::Hide()
{
    Tweens::Kill(animTran);
    S().MonsterTipPool.RecycleInstance(this);
}
