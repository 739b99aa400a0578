#pragma once
#include <memory>
#include <unordered_map>

#include "engine/assets/Picture.h"
#include "engine/core/Owner.h"
#include "engine/desktop/Stamps.h"
#include "engine/scene/Painter.h"

namespace engine {

// Draws with SDL. A graphics card gets whole textures and scales them itself; without one every picture is brought to
// its size once and then only copied.
class SdlPainter : public Painter {
public:
    explicit SdlPainter(SDL_Renderer* renderer);  // which has to live longer
    ~SdlPainter() override;

    void BeginFrame();
    void EndFrame();

    void Begin(const View& view, Texture* target, const Color& background) override;
    void End() override;
    void Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box, const Color& color,
                 Blend blend) override;
    void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              const Affine& world, Blend blend) override;
    void SetClip(std::optional<Rect> pixels) override;

    engine::Picture Read() const;  // what has been drawn where the painter draws now

private:
    struct Corners {
        Vec2 corner, across, down;  // in pixels, from the upper left
        Rect Bounds() const;
    };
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
    Corners Place(const Affine& world, const Rect& box) const;
    void DrawUpright(const Texture* texture, Rect part, const Corners& at, const Color& ink, Blend blend);
    void DrawTurned(const Texture& texture, const Rect& part, const Corners& at, const Color& ink, Blend blend);
    void DrawSoftly(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                    const Rect& covered, Blend blend);
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       Blend blend);
    bool DrawBoxes(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                   const Affine& world, Blend blend);
    SDL_Texture* Whole(const Texture& texture, float pixelsEach);
    void Complete(Levels& levels, const Texture& texture) const;
    void Upload(const engine::Picture& picture, SDL_Texture* to, int x, int y) const;
    static void Free(const Levels& levels);

    SDL_Renderer* renderer;
    bool software = false;
    bool multiplied = false;  // colours go to the card multiplied by their opacity
    Stamps stamps;
    std::unordered_map<uint64_t, Levels> textures;  // by the life of what they came from
    Sheet drawn;                                    // what is drawn on now
    std::vector<Sheet> outer;
    Rect clip;
    int64_t frame = 0;
};

}  // namespace engine
