#pragma once
#include "engine/Names.h"
#include "game/ui/AtlasDef.h"

// The sprites that code puts into pictures: icons of objects and items by their ids as text, frames, badges. A group
// may have its own sprite of a common name, "League/title"; otherwise one name means one sprite everywhere.
class UISpriteAtlasMgr {
public:
    // Never null: a missing one is a box with its name, and a line in the log. Where one may rightly be missing, ask.
    static std::shared_ptr<const Sprite> LoadSprite(std::string_view spriteName, std::string_view atlasName = {});
    static std::shared_ptr<const Sprite> LoadSprite(int32_t id, std::string_view atlasName = {});
    static bool HasSprite(std::string_view spriteName, std::string_view atlasName = {});

    // After an update: what it brought goes before the sprites of the program.
    static void ReloadSpriteAtlasIni();
};
