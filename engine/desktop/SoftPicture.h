#pragma once
#include <cstdint>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/core/Math.h"

namespace engine {

// A picture on its way to the screen without a graphics card: scaled, tinted and turned with every source pixel
// counting by the area it covers, which no blit does. Colours are multiplied by their opacity in here, so nothing
// bleeds in from clear pixels.
class SoftPicture {
public:
    // A part of a picture brought to a size in pixels. Where the part's width or height is negative it is mirrored.
    SoftPicture(const Picture& from, const Rect& part, int width, int height, const Color& ink);

    // Pixels as 0xAARRGGBB with straight opacity.
    struct Target {
        uint32_t* pixels;
        int width, height, pitch;  // the pitch in pixels
    };
    void Copy(const Target& to) const;
    // Lies askew over the target, which gets no other pixels: `corner` is where its upper left corner comes to lie,
    // `across` and `down` are its edges from there.
    void Turn(const Target& to, Vec2 corner, Vec2 across, Vec2 down) const;

    using Four = float __attribute__((vector_size(16)));  // red, green, blue, opacity
    static uint32_t Pack(Four value);

private:
    Four At(int x, int y) const;

    int width, height;
    std::vector<Four> pixels;
};

}  // namespace engine
