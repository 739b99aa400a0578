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

// A part of a texture with what is needed to place and stretch it. Hold it by a shared_ptr: what is shown stays as it
// is, also when its atlas is dropped.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect region;           // in pixels, from the texture's upper left corner
    Vec2 pivot{0.5, 0.5};  // 0 to 1, y up
    Edges border;          // pixels that keep their size when the sprite is stretched as a frame
    float pixelsPerUnit = 64;

    Vec2 Size() const { return region.Size() / pixelsPerUnit; }
};

// All sprites by name. They stand in archives beside their pictures, atlas_0.png and on, and one list, atlas.json:
//     {"sprites":[{"name":"coin","atlas":0,"x":2,"y":2,"w":60,"h":64,"pivot":[0.5,0.5],"border":[0,0,0,0],"units":64}]}
class Sprites {
public:
    // Never null: for a missing one a box that shows its name, and one line in the log.
    static std::shared_ptr<const Sprite> Find(std::string_view name);
    static bool Exists(std::string_view name);
    static std::vector<std::string> Names();

    // Decodes the program's pictures on other threads, while its window opens.
    static void DecodeAhead();

    // The sprites that came with the program are there from the beginning. These join the running game and replace
    // those of the same name, and one that was added before also wherever it is shown.
    static void Add(Sprite sprite);
    static bool AddArchive(const std::string& path);
};

// Templates give a sprite by its name.
bool ReadField(std::string_view name, std::shared_ptr<const Sprite>& sprite);
std::string WriteField(const std::shared_ptr<const Sprite>& sprite);

}  // namespace engine
