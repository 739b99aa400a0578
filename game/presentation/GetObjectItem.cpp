#include "game/presentation/GetObjectItem.h"

#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(GetObjectItem)

// The item pulses for as long as it is shown. Each item begins with another delay, so that they pulse one after
// another.
void GetObjectItem::RefreshUI(const ShowObjectData& shown, float delay)
{
    data = shown;
    bool isNamed = data.id == -1;
    auto sprite = isNamed ? UISpriteAtlasMgr::LoadSprite(data.name) : ComUtil::GetSprite(data.id);
    UIUtil::SetSpritePreserveAspectAndSize(image, sprite, {100, 100});
    frame->node->SetActive(!isNamed);
    if (!isNamed) frame->RefreshUI(data.id);
    count->SetText(isNamed ? data.describe : Format("x{0}", data.count));

    pulsing.Kill();
    image->node->SetScale(1);
    Sequence pulse;
    pulse.Wait(delay);
    pulse.Append(Tweens::To(image->node, Scale, 1.3f, 0.75f)).Append(Tweens::To(image->node, Scale, 1, 0.75f));
    pulse.Loops(-1);
    pulsing = pulse;
}
