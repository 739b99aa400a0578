#pragma once
#include "engine/assets/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

// A picture on a canvas. A sprite with borders is stretched only between them, so frames and buttons keep their
// corners. `fill` shows only a part of the picture, for bars and countdowns.
class Image : public Graphic, public Sized {
public:
    enum class Fill { None, Right, Left, Up, Down, Clockwise };  // the direction in which the visible part grows

    void Draw(Painter& painter) override;
    Vec2 PreferredSize() const override;

    std::shared_ptr<const Sprite> FIELD(sprite);  // without one the rectangle is plain colour
    bool FIELD(keepAspect) = false;
    Fill FIELD(fill) = Fill::None;
    float FIELD(amount) = 1;  // the part that `fill` shows, from 0 to 1

    void SetNativeSize();

private:
    void DrawPieces(Painter& painter, const Rect& box);
    void DrawTurning(Painter& painter, const Rect& box);
};

}  // namespace engine
