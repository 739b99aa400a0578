#include "engine/scene/HitBox.h"

#include "engine/core/Game.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/DrawOrder.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SpriteView.h"

namespace engine {

COMPONENT(HitBox)

static PerGame<std::vector<HitBox*>> active;

void HitBox::Enabled() { active().push_back(this); }

void HitBox::Disabled() { std::erase(active(), this); }

Vec2 HitBox::DistanceFromMiddle(Vec2 world) const
{
    Vec2 away = node->ToLocal({world.x, world.y, node->WorldPosition().z}).XY() - offset;
    return {std::abs(away.x) * 2 / size.x, std::abs(away.y) * 2 / size.y};
}

bool HitBox::Contains(Vec2 world) const
{
    Vec3 scale = node->WorldScale();
    if (scale.x == 0 || scale.y == 0) return false;  // scaled to 0, as objects are just before they appear
    Vec2 away = DistanceFromMiddle(world);
    return away.x <= 1 && away.y <= 1;
}

bool HitBox::HasInCorner(Vec2 world) const
{
    Vec2 away = DistanceFromMiddle(world);
    return away.x * away.x + away.y * away.y > 1;
}

// The picture of the thing that a box belongs to: the first visible drawing at its node or below, or at the parent node
// if the box's own node draws nothing. Null if nothing is visible there. What else the thing shows, such as a countdown
// in front of everything, does not bring the thing itself to the front.
static const Drawing* PictureOf(const HitBox& box)
{
    const Node* thing = box.node->GetWithin<Drawing>() ? box.node : box.node->Parent();
    return thing ? thing->GetWithin<Drawing>(Node::Hidden::Skip) : nullptr;
}

// Whether the sprite has an opaque pixel at that point. The sprite must not be mirrored.
static bool ShowsAt(const SpriteView& view, Vec2 world)
{
    if (!view.GetSprite() || !view.WorldBounds().Contains(world)) return false;
    const Rect shown = view.LocalBounds();
    const Vec2 place = view.node->ToLocal({world.x, world.y, view.node->WorldPosition().z}).XY();
    if (!shown.Contains(place)) return false;  // a rotated sprite does not fill its world bounds
    const Sprite& sprite = *view.GetSprite();
    const Vec2 part{(place.x - shown.x) / shown.width, (shown.Max().y - place.y) / shown.height};
    const Vec2 pixel = sprite.region.Min() + part * sprite.region.Size();
    return sprite.texture->IsOpaqueAt(int(pixel.x), int(pixel.y));
}

// How well a touch hits a box, the best first. The corners of a box are usually transparent, so a touch there is
// probably meant for the object behind.
enum class Fit { Seen, Near, InCorner, Outside };

static Fit FitOf(const HitBox& box, Vec2 world)
{
    const auto* picture = box.asSeen ? dynamic_cast<const SpriteView*>(PictureOf(box)) : nullptr;
    if (picture && ShowsAt(*picture, world)) return Fit::Seen;
    if (!box.Contains(world)) return Fit::Outside;
    if (box.HasInCorner(world)) return Fit::InCorner;
    return box.asSeen ? Fit::Near : Fit::Seen;
}

HitBox* Pick(const Camera& camera, Vec2 screen, uint32_t layers)
{
    Vec2 world = camera.ScreenToWorld(screen).XY();
    std::vector<HitBox*> under;
    Fit best = Fit::InCorner;
    for (HitBox* box : active()) {
        if (!(layers & LayerBit(box->node->Layer()))) continue;
        Fit fit = FitOf(*box, world);
        if (fit > best) continue;
        if (fit < best) under.clear();
        best = fit;
        under.push_back(box);
    }
    if (under.size() < 2) return under.empty() ? nullptr : under[0];

    std::vector<const Drawing*> pictures;
    for (const HitBox* box : under) pictures.push_back(PictureOf(*box));
    std::vector<DrawOrder::Place> drawn = DrawOrder::All();
    for (auto at = drawn.rbegin(); at != drawn.rend(); ++at) {
        for (size_t i = 0; i < under.size(); i++) {
            if (at->drawing == pictures[i]) return under[i];
        }
    }
    return under.back();
}

std::vector<HitBox*> Overlap(Vec2 world, int layer)
{
    std::vector<HitBox*> found;
    for (HitBox* box : active()) {
        if (box->node->Layer() == layer && box->Contains(world)) found.push_back(box);
    }
    return found;
}

}  // namespace engine
