#include "game/features/shop/LimitAnim.h"

#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LimitAnim, Component, lockImage)
ACTIONS(LimitAnim, ShowFirstSprite, ShowSecondSprite)

void LimitAnim::ShowFirstSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("icon_hourglass_1"); }
void LimitAnim::ShowSecondSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("icon_hourglass_2"); }
