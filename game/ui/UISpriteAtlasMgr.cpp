#include "game/ui/UISpriteAtlasMgr.h"

#include "engine/assets/Files.h"
#include "game/core/ResMgr.h"

using engine::Files;

namespace {

// "League/title" if the group has a sprite of its own with this name, else "title".
std::string FullName(std::string_view sprite, std::string_view atlas)
{
    if (!atlas.empty()) {
        std::string own = Format("{0}/{1}", atlas, sprite);
        if (Sprites::Exists(own)) return own;
    }
    return std::string(sprite);
}

}  // namespace

std::shared_ptr<const Sprite> UISpriteAtlasMgr::LoadSprite(std::string_view spriteName, std::string_view atlasName)
{
    return Sprites::Get(FullName(spriteName, atlasName));
}

std::shared_ptr<const Sprite> UISpriteAtlasMgr::LoadSprite(int32_t id, std::string_view atlasName)
{
    return LoadSprite(std::to_string(id), atlasName);
}

bool UISpriteAtlasMgr::HasSprite(std::string_view spriteName, std::string_view atlasName)
{
    return Sprites::Exists(FullName(spriteName, atlasName));
}

void UISpriteAtlasMgr::ReloadSpriteAtlasIni()
{
    std::string updated = Files::Persistent(Format("{0}/sprites.zip", ResMgr::ASSET_BUNDLE_FOLDER));
    if (Files::Exists(updated)) Sprites::AddArchive(updated);
}
