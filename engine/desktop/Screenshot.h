#pragma once
#include <string>

#include "engine/assets/Picture.h"

namespace engine {

// What the player would see now, drawn without a window or a graphics card.
class Screenshot {
public:
    static Picture Take();
    static bool Save(const std::string& path);  // as PNG
};

}  // namespace engine
