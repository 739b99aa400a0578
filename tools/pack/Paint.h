#pragma once
#include <cstdint>

#include "engine/assets/Picture.h"

namespace pack {

using engine::Picture;
using engine::Pixel;

// How colours are changed: hue in degrees turned, saturation and brightness as factors, then a colour to multiply by.
struct Paint {
    float hue = 0, saturation = 1, brightness = 1;
    uint32_t tint = 0xFFFFFF;

    bool operator==(const Paint&) const = default;
};

Picture Painted(const Picture& picture, const Paint& paint);
// Gives its main colour another hue, and leaves the others: a green dragon turns blue and keeps its golden mane. What
// the eye takes for light stays light.
Picture Recolored(const Picture& picture, float hue);
Picture CutToVisible(const Picture& picture);
Picture Mirrored(const Picture& picture);
Picture Outlined(const Picture& picture, uint32_t color, int width);  // grows by the width on every side
void Put(Picture& onto, const Picture& picture, int left, int top);

}  // namespace pack
