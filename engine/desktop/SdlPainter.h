#pragma once
#include <unordered_map>

#include "engine/desktop/PixelPainter.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Draws with a graphics card, which gets whole textures and scales them itself.
class SdlPainter : public PixelPainter {
public:
    explicit SdlPainter(SDL_Renderer* renderer);  // which has to live longer
    ~SdlPainter() override;

    void BeginFrame() override;
    void EndFrame() override;

    void Begin(const View& view, Texture* target, const Color& background) override;
    void End() override;
    void SetClip(std::optional<Rect> pixels) override;

private:
    struct Levels {
        SDL_Texture* textures[3] = {};  // whole, half and quarter size
        uint32_t revision = 0;
        size_t additions = 0;
        int64_t used = 0;
    };
    struct Sheet {
        View view;
        Texture* into = nullptr;  // none is the screen
        SDL_Texture* texture = nullptr;
    };

    void GoOn();
    engine::Picture Read() const;  // what has been drawn where the painter draws now
    void DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend) override;
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       const Rect& covered, Blend blend) override;
    SDL_Texture* Whole(const Texture& texture, float pixelsEach);
    void Complete(Levels& levels, const Texture& texture) const;
    void Upload(const engine::Picture& picture, SDL_Texture* to, int x, int y) const;
    static void Free(const Levels& levels);

    SDL_Renderer* renderer;
    bool multiplied;                                // colours go to the card multiplied by their opacity
    std::unordered_map<uint64_t, Levels> textures;  // by the life of what they came from
    Sheet drawn;                                    // what is drawn on now
    std::vector<Sheet> outer;
    int64_t frame = 0;
    bool hasMadeSize = false;  // in this frame
};

}  // namespace engine
