#pragma once
#include <string>

#include "engine/assets/Picture.h"
#include "engine/core/Math.h"

namespace engine {

// What the player would see now, drawn without a window or a graphics card.
class Screenshot {
public:
    static Picture Take();
    // As it would look on a screen of another size, on which the canvases then stand for a moment.
    static Picture Take(Vec2 pixels);
    static bool Save(const std::string& path);  // as PNG
};

}  // namespace engine
