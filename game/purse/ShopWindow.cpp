#include "game/purse/ShopWindow.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

void ShopWindow::Open(ShopTag tag, int32_t missing)
{
    if (auto* shop = UIMgr::ShowUI<ShopWindow>(UIDef::ShopUI)) shop->RefrshUI(tag, missing);
}
