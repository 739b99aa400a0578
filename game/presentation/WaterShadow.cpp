#include "engine/Names.h"

// The shadow of a sprite that stands in the sea: its outline, laid on the water. The sprite is on the parent node.
// Waves ripple the shadow.
class WaterShadow : public engine::Drawing {
public:
    void Created() override { thing = node->Parent()->Get<SpriteView>(); }
    void Draw(engine::Painter& painter) override;
    Rect LocalBounds() const override;
    Rect Reach() const override { return WorldBounds(); }

private:
    SpriteView* thing = nullptr;
};
COMPONENT(WaterShadow)

constexpr float foot = 0.12f;                 // where the sprite touches the water, as a part of its height
constexpr float length = 0.5f, slant = 0.3f;  // how far the shadow of the top falls down and to the right

Rect WaterShadow::LocalBounds() const
{
    const Rect box = thing->LocalBounds();
    const float water = box.y + foot * box.height;
    return Rect::Between({box.x, water - length * box.height}, {box.Max().x + slant * box.height, water});
}

void WaterShadow::Draw(engine::Painter& painter)
{
    // Draws the shadow in strips, which the waves shift sideways.
    constexpr int strips = 24;
    const Rect box = thing->LocalBounds(), part = thing->GetSprite()->region;
    const Color ink = color.WithAlpha(color.a * thing->GetColor().a);
    std::vector<engine::Vertex> vertices;
    std::vector<int> indices;
    for (int i = 0; i <= strips; i++) {
        const float up = float(i) / strips, row = part.y + part.height * (1 - up);
        const float wave = 0.06f * std::sin(20 * up * box.height - 2.2f * float(Time::GameTime()));
        const Vec2 left = box.Min() + Vec2(slant * up + wave * up, foot - length * up) * box.height;
        vertices.push_back({left, {part.x, row}, ink});
        vertices.push_back({left + Vec2(box.width, 0), {part.x + part.width, row}, ink});
        // Two triangles join each row of vertices to the one before.
        const int at = 2 * i;
        if (i > 0) indices.insert(indices.end(), {at - 2, at - 1, at, at - 1, at, at + 1});
    }
    Paint(painter, thing->GetSprite()->texture.get(), part, std::move(vertices), indices);
}
