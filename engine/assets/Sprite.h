#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Texture.h"
#include "engine/core/Math.h"

namespace engine {

struct Edges {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Edges&) const = default;
};

// A part of a texture with what is needed to place and stretch it. Hold it by a shared_ptr: then it can still be shown
// after its atlas was dropped.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect region;           // in pixels, from the texture's upper left corner
    Vec2 pivot{0.5, 0.5};  // 0 to 1, y up
    Edges border;          // in pixels; does not stretch with the sprite (nine-slice)
    float pixelsPerUnit = 64;

    Vec2 Size() const { return region.Size() / pixelsPerUnit; }
};

// All sprites by name. They come in archives that contain their pictures, atlas_0.png and so on, and one list,
// atlas.json:
//     {"sprites":[{"name":"coin","atlas":0,"x":2,"y":2,"w":60,"h":64,"pivot":[0.5,0.5],"border":[0,0,0,0],"units":64}]}
class Sprites {
public:
    // Never null: in place of a missing sprite it returns an invisible one, and logs that once.
    static std::shared_ptr<const Sprite> Get(std::string_view name);
    static bool Exists(std::string_view name);
    static std::vector<std::string> Names();

    // From now on the atlas of a sprite is decoded on another thread when the sprite is first looked up, so that it is
    // ready when the sprite is drawn.
    static void EnableDecodeAhead();

    // Both add sprites for the running game, beside those that came with the program. An added sprite replaces one of
    // the same name. Objects that already show the old sprite change only if it had also been added, not packaged.
    static void Add(Sprite sprite);
    static bool AddArchive(const std::string& path);
};

// In templates a sprite is written as its name.
bool ReadField(std::string_view name, std::shared_ptr<const Sprite>& sprite);
std::string WriteField(const std::shared_ptr<const Sprite>& sprite);

}  // namespace engine
