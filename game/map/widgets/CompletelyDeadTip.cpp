#include "game/map/widgets/CompletelyDeadTip.h"

#include "game/core/GlobalVariable.h"
#include "game/map/MapCamera.h"

COMPONENT(CompletelyDeadTip)

void CompletelyDeadTip::Created()
{
    animTrans->SetScale(0);
    GlobalVariable::Event_GameStateChange().Add(this, [this](GameState) { HideTip(); });
}

void CompletelyDeadTip::ShowTip()
{
    hiding.Stop();
    Tweens::Kill(animTrans);
    node->SetScale(MapCamera::Instance()->SignScale());
    animTrans->SetScale(1);
    hiding = Run(HideLater());
}

void CompletelyDeadTip::HideTip()
{
    hiding.Stop();
    Tweens::Kill(animTrans);
    Tweens::To(animTrans, Scale, 0, 0.2f);
}

Routine CompletelyDeadTip::HideLater()
{
    co_await Seconds(2);
    HideTip();
}
