#include "game/ui/UISpriteLoader.h"

#include "game/boot/ResMgr.h"

FIELDS(UISpriteLoader, Component, loadFromLocal)

void UISpriteLoader::Created()
{
    // pending: GameMgr::IsGameAssetsReady()
    // pending: GameMgr::Event_GameResReady()
    if (!loadFromLocal) return;
    if (ResMgr::IsLocalResInitialized()) {
        Refresh();
    } else {
        ResMgr::Event_LocalResInitFinish().Add(this, [this] { Refresh(); });
    }
}

void UISpriteLoader::Refresh()
{
    auto renew = [](std::shared_ptr<const Sprite>& sprite) {
        if (sprite && Sprites::Exists(sprite->name)) sprite = Sprites::Find(sprite->name);
    };
    for (Image* image : node->GetAllWithin<Image>()) renew(image->sprite);
    for (SpriteView* view : node->GetAllWithin<SpriteView>()) renew(view->sprite);
}
