#include "engine/Names.h"
#include "game/ui/UISpriteAtlasMgr.h"

// An hourglass with two pictures, between which the animators of templates can switch. Works like ShopUnlockAnim in
// ShopTagComponent.cpp.
class LimitAnim : public Component {
public:
    void ShowFirstSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("icon_hourglass_1"); }
    void ShowSecondSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("icon_hourglass_2"); }

private:
    Image* FIELD(lockImage);
};
COMPONENT(LimitAnim)
ACTIONS(LimitAnim, ShowFirstSprite, ShowSecondSprite)
