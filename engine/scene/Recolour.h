#pragma once
#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

class Texture;

// How the colours of a picture are changed before it is drawn.
struct Recolour {
    float hue = 0;  // degrees
    float saturation = 1, value = 1;
    bool grey = false;   // converts to greyscale
    bool round = false;  // cuts the picture to the ellipse that fits into it

    bool operator==(const Recolour&) const = default;
    bool IsPlain() const { return *this == Recolour(); }
};

struct TexturePart {
    const Texture* texture;
    Rect part;
};

Color Recoloured(const Color& color, const Recolour& change);

// A part of a texture in other colours. The recoloured copy is cached for as long as it is in use.
TexturePart Recoloured(const Texture& texture, const Rect& part, const Recolour& change);

// Drops the recoloured copies that were not drawn for some seconds. Called once a frame.
void DropUnusedColours();

}  // namespace engine
