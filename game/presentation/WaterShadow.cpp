#include "game/presentation/WaterShadow.h"

FIELDS(WaterShadow, Drawing)

void WaterShadow::Created()
{
    thing = node->Parent()->Get<SpriteView>();
    spot = engine::Sprites::Find("soft_spot");
}

// The shadow lies around the sprite's foot and is half as tall as wide, because it is seen at an angle.
Rect WaterShadow::LocalBounds() const
{
    const Rect box = thing->LocalBounds();
    const Vec2 size = Vec2(1.15f, 0.5f) * box.width, middle{box.Middle().x, box.y + 0.08f * box.height};
    return Rect::Between(middle - size / 2, middle + size / 2);
}

void WaterShadow::Draw(engine::Painter& painter)
{
    // Draws the shadow in strips, which the waves shift sideways.
    constexpr int strips = 24;
    const Rect box = LocalBounds(), part = spot->region;
    const Color ink = color.WithAlpha(color.a * thing->GetColor().a);
    std::vector<engine::Vertex> vertices;
    std::vector<int> indices;
    for (int i = 0; i <= strips; i++) {
        const float up = float(i) / strips, row = part.y + part.height * (1 - up);
        const float wave = 0.06f * std::sin(20 * up * box.height - 2.2f * float(Time::GameTime()));
        const Vec2 left = box.Min() + Vec2(wave, up * box.height);
        vertices.push_back({left, {part.x, row}, ink});
        vertices.push_back({left + Vec2(box.width, 0), {part.x + part.width, row}, ink});
        const int at = 2 * i;
        if (i > 0) indices.insert(indices.end(), {at - 2, at - 1, at, at - 1, at, at + 1});
    }
    Paint(painter, spot->texture.get(), part, std::move(vertices), indices);
}
