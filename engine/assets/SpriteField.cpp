#include "engine/assets/Sprite.h"

namespace engine {

bool ReadField(std::string_view name, std::shared_ptr<const Sprite>& sprite)
{
    sprite = name.empty() ? nullptr : Sprites::Get(name);
    return true;
}

std::string WriteField(const std::shared_ptr<const Sprite>& sprite) { return sprite ? sprite->name : ""; }

}  // namespace engine
