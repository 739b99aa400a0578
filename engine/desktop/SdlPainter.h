#pragma once
#include <unordered_map>

#include "engine/desktop/PixelPainter.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Draws with a graphics card. The card gets each texture in whole, half or quarter size and scales it from there.
class SdlPainter : public PixelPainter {
public:
    explicit SdlPainter(SDL_Renderer* renderer);  // the renderer has to outlive the painter
    ~SdlPainter() override;

    void BeginFrame() override;
    void EndFrame() override;

    void Begin(const View& view, Texture* target, const Color& background) override;
    void End() override;
    void SetClip(std::optional<Rect> pixels) override;

private:
    // The copies of a Texture that the graphics card has.
    struct Levels {
        SDL_Texture* textures[3] = {};  // whole, half and quarter size
        uint32_t revision = 0;
        size_t additions = 0;  // number of Texture::Additions that the graphics card has
        int64_t used = 0;      // the frame in which it was last drawn
    };
    // What a call of Begin has set, until the matching End.
    struct Sheet {
        View view;
        Texture* into = nullptr;  // null for the screen
        SDL_Texture* texture = nullptr;
    };

    void SelectTarget();           // makes `drawn` the target of what is drawn next
    engine::Picture Read() const;  // the pixels of the present target
    void DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend) override;
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       const Rect& covered, Blend blend) override;
    SDL_Texture* CopyOf(const Texture& texture, float texelsPerPixel);
    void Complete(Levels& levels, const Texture& texture) const;
    void Upload(const engine::Picture& picture, SDL_Texture* to, int x, int y) const;
    static void Free(const Levels& levels);

    SDL_Renderer* renderer;
    bool multiplied;                                // whether the renderer can blend premultiplied colours
    std::unordered_map<uint64_t, Levels> textures;  // the key is the Life of the Texture
    Sheet drawn;                                    // the present target
    std::vector<Sheet> outer;                       // the targets to return to at End
    int64_t frame = 0;
    bool hasMadeSize = false;  // whether a texture has been sent in another size in this frame
};

}  // namespace engine
