#pragma once
#include "engine/desktop/PixelPainter.h"
#include "engine/desktop/Stamps.h"

namespace engine {

// Draws without a graphics card. Every picture is scaled once, and then only copied.
class SoftPainter : public PixelPainter {
public:
    void BeginFrame() override;  // on a black sheet as large as the screen
    void EndFrame() override;

    void Begin(const View& view, Texture* target, const Color& background) override;
    void End() override;
    void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              const Affine& world, Blend blend) override;

    const Sheet& Screen() const { return *screen; }
    engine::Picture Read() const { return Read(*screen); }

private:
    // What a call of Begin has set, until the matching End.
    struct Drawn {
        View view;
        Texture* into = nullptr;  // null for the screen
        std::shared_ptr<Sheet> sheet;
    };

    static engine::Picture Read(const Sheet& sheet);
    void SelectTarget();  // makes `drawn` the target of what is drawn next
    PixelBox ClipBox() const;
    void Put(const Stamp& stamp, int left, int top);
    void DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend) override;
    void DrawRotated(const Texture* texture, const Rect& part, const Corners& at, const Color& ink,
                     Blend blend) override;
    void DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       const Rect& covered, Blend blend) override;
    bool DrawBoxes(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                   const Affine& world, Blend blend);

    Stamps stamps;
    std::shared_ptr<Sheet> screen = std::make_shared<Sheet>();
    Drawn drawn;               // the present target
    std::vector<Drawn> outer;  // the targets to return to at End
};

}  // namespace engine
