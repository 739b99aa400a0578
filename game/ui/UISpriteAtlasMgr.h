#pragma once
#include "engine/Names.h"
#include "game/ui/AtlasDef.h"

// Finds the sprites that code shows: icons of objects and items by their ids, frames, badges. A group of sprites
// (AtlasDef) may have its own sprite for a common name, such as "League/title"; otherwise a name means the same sprite
// everywhere.
class UISpriteAtlasMgr {
public:
    // Never null: instead of a missing sprite it returns an invisible one, and logs the error. If a sprite may be
    // missing, ask HasSprite first.
    static std::shared_ptr<const Sprite> LoadSprite(std::string_view spriteName, std::string_view atlasName = {});
    static std::shared_ptr<const Sprite> LoadSprite(int32_t id, std::string_view atlasName = {});
    static bool HasSprite(std::string_view spriteName, std::string_view atlasName = {});

    // Call it after an update. The update's sprites then replace those of the program.
    static void ReloadSpriteAtlasIni();
};
