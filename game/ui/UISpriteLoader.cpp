#include "game/ui/UISpriteLoader.h"

#include "game/core/ResMgr.h"

FIELDS(UISpriteLoader, Component, loadFromLocal)

void UISpriteLoader::Created()
{
    if (loadFromLocal ? ResMgr::IsLocalResInitialized() : ResMgr::IsGameAssetsReady()) return Refresh();
    auto& ready = loadFromLocal ? ResMgr::Event_LocalResInitFinish() : ResMgr::Event_GameResReady();
    ready.Add(this, [this] { Refresh(); });
}

void UISpriteLoader::Refresh()
{
    auto renew = [](std::shared_ptr<const Sprite>& sprite) {
        if (sprite && Sprites::Exists(sprite->name)) sprite = Sprites::Find(sprite->name);
    };
    for (Image* image : node->GetAllWithin<Image>()) renew(image->sprite);
    for (SpriteView* view : node->GetAllWithin<SpriteView>()) renew(view->sprite);
}
