#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>

#include "engine/core/Math.h"
#include "engine/core/Owner.h"
#include "engine/desktop/Stamp.h"
#include "engine/scene/Painter.h"

namespace engine {

class SoftPicture;
class Texture;

// A cache of pictures as they appear on the screen: scaled, rotated and tinted once, then copied pixel by pixel in
// every frame. Without a graphics card a plain copy is ten times as fast as one that scales or tints, and looks better.
class Stamps {
public:
    Stamps();
    ~Stamps();

    const Stamp& Upright(const Texture& texture, const Rect& part, int width, int height, const Color& ink,
                         Blend blend);
    // A rotated picture. Its upper left corner lies at `corner` within the stamp; `across` and `down` are its edges
    // from there.
    const Stamp& Turned(const Texture& texture, const Rect& part, Vec2 across, Vec2 down, Vec2 corner, const Color& ink,
                        Blend blend);

    // Triangles that are placed in pixels. The stamp shows the box of that width and height whose upper left corner
    // lies at `corner`. Without a texture the triangles are plain colour.
    const Stamp& Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                      Vec2 corner, int width, int height, Blend blend);

    // Drops the stamps that have not been used for the longest time when all together need too much memory.
    void EndFrame();

private:
    struct Key {
        Life texture;
        uint32_t revision = 0;
        Rect part;
        int width = 0, height = 0;
        uint32_t ink = 0;
        Blend blend{};
        Vec2 across, down, corner;  // only for rotated pictures; corner also for triangles
        uint64_t mesh = 0;          // a digest of the triangles
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };
    struct Made {
        std::optional<Stamp> stamp;
        int64_t made = 0, lastUsed = 0;  // the frames in which the stamp was made and last used
    };
    // A scaled picture that is not rotated yet.
    struct RotationSource {
        std::unique_ptr<SoftPicture> picture;
        int64_t lastUsed = 0;
    };
    static Key MakeKey(const Texture& texture, const Rect& part, int width, int height, const Color& ink, Blend blend);
    static int64_t SizeOfSource(const Key& key);
    template <class Unwanted>
    void Drop(Unwanted unwanted);
    void DropOlderThan(int64_t frames);
    template <class Fill>
    const Stamp& Make(const Key& key, int width, int height, Fill fill);

    std::unordered_map<Key, Made, Hash> made;
    std::unordered_map<Key, RotationSource, Hash> rotationSources;
    int64_t frame = 0, bytes = 0;
};

}  // namespace engine
