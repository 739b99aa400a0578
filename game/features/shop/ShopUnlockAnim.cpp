#include "game/features/shop/ShopUnlockAnim.h"

#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ShopUnlockAnim, Component, lockImage)
ACTIONS(ShopUnlockAnim, ShowFirstSprite, ShowSecondSprite)

void ShopUnlockAnim::ShowFirstSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("flash_lock"); }
void ShopUnlockAnim::ShowSecondSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("shop_lock"); }
