#include "game/core/ExtensionMethods.h"

#include "engine/assets/Sprite.h"

std::shared_ptr<engine::Texture> ExtensionMethods::ToTexture2D(const engine::Sprite& sprite)
{
    const engine::Rect& part = sprite.region;
    const auto& atlas = sprite.texture;
    if (part == engine::Rect{0, 0, float(atlas->Width()), float(atlas->Height())}) return atlas;
    return std::make_shared<engine::Texture>(
        sprite.name, atlas->Pixels().Cut(int(part.x), int(part.y), int(part.width), int(part.height)));
}
