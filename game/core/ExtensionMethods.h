#pragma once
#include <memory>

namespace engine {
struct Sprite;
class Texture;
}  // namespace engine

// Turns one kind of picture into another.
class ExtensionMethods {
public:
    // A copy of the sprite's part of its atlas, or the atlas itself if the sprite fills it.
    static std::shared_ptr<engine::Texture> ToTexture2D(const engine::Sprite& sprite);
};
