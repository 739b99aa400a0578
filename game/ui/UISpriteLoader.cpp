#include "game/ui/UISpriteLoader.h"

#include "game/core/ResMgr.h"

COMPONENT(UISpriteLoader)

void UISpriteLoader::Created()
{
    if (loadFromLocal ? ResMgr::IsLocalResInitialized() : ResMgr::IsGameAssetsReady()) return Refresh();
    auto& ready = loadFromLocal ? ResMgr::Event_LocalResInitFinish() : ResMgr::Event_GameResReady();
    ready.Add(this, [this] { Refresh(); });
}

void UISpriteLoader::Refresh()
{
    auto latest = [](const std::shared_ptr<const Sprite>& sprite) {
        return sprite && Sprites::Exists(sprite->name) ? Sprites::Get(sprite->name) : sprite;
    };
    for (Image* image : node->GetAllWithin<Image>()) image->sprite = latest(image->sprite);
    for (SpriteView* view : node->GetAllWithin<SpriteView>()) view->SetSprite(latest(view->GetSprite()));
}
