#include "game/presentation/FightingTip.h"

#include "game/presentation/CommonObjectMgr.h"

COMPONENT(FightingTip)

void FightingTip::StartPLay(std::string des)
{
    Node* label = text->node;
    text->SetText(std::move(des));
    label->SetScale(0.35f);
    Alpha.set(*text, 0.35f);
    Anchored.set(*label, {});

    Sequence pop;
    pop.Append(Tweens::To(label, Scale, 1.4f, 0.15f)).Join(Tweens::To(text, Alpha, 1, 0.25f));
    pop.Append(Tweens::To(label, Scale, 1, 0.05f)).Wait(0.5f);
    pop.Append(Tweens::To(text, Alpha, 0, 0.5f));
    Tweens::To(label, Anchored.y, 170, 1.2f).Ease(Ease::Linear).OnComplete(this, [this] {
        CommonObjectMgr::FightingTipPool().RecycleInstance(this);
    });
}
