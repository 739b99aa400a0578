#include "game/map/widgets/MonsterStage.h"

#include "engine/motion/Skeleton.h"
#include "game/presentation/AnimMgr.h"

COMPONENT(MonsterStage)

void MonsterStage::Created()
{
    if (auto* button = node->Get<Button>()) button->click.Add(this, &MonsterStage::Attack);
}

void MonsterStage::Show(int32_t kind)
{
    currentMapObject->SetData(engine::ToText(kind));
    Tweens::Kill(modelHolder);
    floating = AnimMgr::PlayFloatingAnimation(modelHolder, hoverFrom, hoverBy, 0.8f);
    PlayIdle();
}

void MonsterStage::PlayIdle()
{
    isPlayingAttackAnimation = false;
    currentMapObject->Set(0, "idle", true);
    floating.Play();
}

void MonsterStage::Attack()
{
    if (isPlayingAttackAnimation) return;
    isPlayingAttackAnimation = true;
    floating.Pause();
    currentMapObject->Set(0, "attack", false).completed.Add(this, &MonsterStage::PlayIdle);
}

void MonsterStage::HoverAndAttack()
{
    Attack();
    floating.Play();
    isPlayingAttackAnimation = false;
}
