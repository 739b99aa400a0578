#include "game/map/widgets/MonsterTip.h"

#include "game/ui/AtlasDef.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(MonsterTip)

namespace {
constexpr float turnTime = 0.5f, stayTime = 3;
}

float MonsterTip::Show(MapObject& monster, int32_t tipIndex)
{
    auto* tip = Over<MonsterTip>(monster, "MonsterTip");
    tip->tipIcon->sprite = UISpriteAtlasMgr::LoadSprite(tipIndex == 0 ? "alert" : "confused", AtlasDef::Invade);
    tip->animTran->SetScale({0, 1, 1});
    tip->showing.Kill();  // may still run for a dragon that has gone
    tip->showing = Sequence()
                       .Append(Tweens::To(tip->animTran, Scale, 1, turnTime).Ease(Ease::InOutBack))
                       .Wait(stayTime)
                       .Append(Tweens::To(tip->animTran, Scale, 0, turnTime).Ease(Ease::InOutBack))
                       .OnComplete(tip, [tip] { tip->Hide(); });
    return 2 * turnTime + stayTime;
}
