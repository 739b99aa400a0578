#include "engine/ui/RichTextCurve.h"

#include <limits>

#include "engine/ui/Label.h"

namespace engine {

COMPONENT(RichTextCurve)

void RichTextCurve::RefreshWrapText() { Run(Bend()); }

Routine RichTextCurve::Bend()
{
    co_await EndOfFrame();
    auto* label = node->Get<Label>();
    // The letters may already be bent. Changing the line gap for a moment makes the label place them anew.
    const float gap = std::exchange(label->lineGap, 0.0f);
    label->Letters();
    label->lineGap = gap;
    std::vector<Label::Letter>& letters = label->Letters();

    float left = std::numeric_limits<float>::max(), right = -left;
    for (const Label::Letter& letter : letters) {
        if (!letter.texture) continue;
        left = std::min(left, letter.corners[0].place.x);
        right = std::max(right, letter.corners[2].place.x);
    }
    if (left >= right) co_return;

    auto heightAt = [&](float x) { return VertexCurve.At((x - left) / (right - left)) * CurveScale; };
    for (Label::Letter& letter : letters) {
        if (!letter.texture) continue;
        // Each letter turns about the middle of its base, as far as the curve slopes there.
        const Vec2 base{(letter.corners[0].place.x + letter.corners[2].place.x) / 2, letter.baseline};
        const float step = (right - left) / 1000, height = heightAt(base.x);
        const Vec2 along = Vec2(2 * step, heightAt(base.x + step) - heightAt(base.x - step)).Unit();
        auto move = [&](Vertex& corner) {
            const Vec2 from = corner.place - base;
            corner.place =
                base + Vec2(from.x * along.x - from.y * along.y, from.x * along.y + from.y * along.x + height);
        };
        for (Vertex& corner : letter.corners) move(corner);
        for (Vertex& corner : letter.edge) move(corner);
    }
}

}  // namespace engine
