#pragma once
#include <cstdint>

#include "engine/assets/Picture.h"
#include "engine/scene/Recolour.h"

namespace pack {

using engine::Picture;
using engine::Pixel;

struct Paint {
    engine::Recolour change;
    engine::Color tint;  // by which the changed colours are multiplied

    bool operator==(const Paint&) const = default;
};

Picture Painted(const Picture& picture, const Paint& paint);
// Gives the picture's main colour another hue and leaves the others: a green dragon turns blue and keeps its golden
// mane. Colours that look bright stay bright.
Picture Recolored(const Picture& picture, float hue);
Picture CutToVisible(const Picture& picture);
Picture Mirrored(const Picture& picture);
Picture Outlined(const Picture& picture, uint32_t color, int width);  // grows by the width on every side
void Put(Picture& onto, const Picture& picture, int left, int top);

}  // namespace pack
