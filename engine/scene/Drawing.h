#pragma once
#include <span>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Node.h"
#include "engine/scene/Painter.h"

namespace engine {

struct Recolour;

// An effect that changes how a drawing looks, with named parameters. Many drawings can share one. Tests can check the
// values without a picture. The effects and their parameters:
//   any    _Hue (degrees), _Saturation and _Value (factors), _Color (multiplied in)
//   grey   shows the picture without its colours, for things that cannot be used now
//   crop   cuts a square picture round
//   hole   leaves an opening around _Center, in canvas units. _SliderX and _SliderY are half its width and height;
//          _Slider is the radius of a round opening
//   sweep  shows only the left part of the picture, as wide as _Percent (0 to 1) of it
struct Look {
    std::string name;  // "" is the plain look
    Dict<std::string, Color> values;

    float Number(const std::string& key, float otherwise = 0) const
    {
        const Color* value = values.Find(key);
        return value ? value->r : otherwise;
    }
};

// The base of everything that can be seen. Cameras sort drawings by sorting layer, then order, then depth (the larger z
// lies further back), then place in the tree. Drawings below a canvas are sorted together with the canvas and drawn in
// the order of the tree, except those that are given an order or a sorting layer of their own.
class Drawing : public Component {
public:
    void Enabled() override;
    void Disabled() override;

    virtual void Draw(Painter& painter) = 0;
    virtual Rect LocalBounds() const = 0;  // in the node's own coordinates
    Rect WorldBounds() const;
    // The part of the world that the drawing may cover. Cameras that see nothing of that part skip the drawing; by
    // default none does. A class that overrides this must call DrawOrder::Rebuild whenever its bounds change, unless
    // only its node has moved.
    virtual Rect Reach() const { return {-1e9f, -1e9f, 2e9f, 2e9f}; }

    int SortingLayer() const { return int(sorting); }
    int32_t Order() const { return order; }
    void SetSortingLayer(int layer);
    void SetOrder(int32_t order);
    bool SortsItself() const { return sortsItself; }  // was given an order or a sorting layer of its own

    Color GetColor() const { return color; }
    virtual void SetColor(const Color& color) { this->color = color; }

    // The look may be shared with other drawings. SetValue changes this drawing alone and overrides the look's value.
    std::shared_ptr<const Look> look;
    void SetValue(const std::string& key, const Color& value);
    void SetValue(const std::string& key, float value) { SetValue(key, Color{value, 0, 0, 0}); }
    Color Value(const std::string& key, const Color& otherwise = {}) const;
    float Number(const std::string& key, float otherwise) const { return Value(key, {otherwise, 0, 0, 0}).r; }
    void ClearValues() { own.clear(); }

protected:
    // Paints a part of a texture over `box`, a rectangle in the node's own coordinates, with the drawing's colour and
    // look. Without a texture the box is plain colour.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, const Rect& box) const
    {
        Paint(painter, texture, part, box, node->World(), color);
    }
    // The same with another transform and colour, for drawings made of several pieces.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, const Rect& box, const Affine& world,
               const Color& color) const;
    // Paints triangles with their vertex colours and this drawing's effect. Texture coordinates must lie within `part`.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, std::vector<Vertex> vertices,
               std::span<const int> indices) const;
    bool HasLooks() const { return look || !own.empty(); }
    // Applies this drawing's effect to a colour. With OnPicture the colour tints a picture and keeps its own
    // brightness, because the effect changes that of the picture.
    enum class Ink { Alone, OnPicture };
    Color InLooks(const Color& color, Ink ink) const;

    Color FIELD(color);
    // The values from SetValue. A vector is fastest, because there are few of them and each frame reads them.
    std::vector<std::pair<std::string, Color>> own;

private:
    friend class DrawOrder;

    const std::string& LookName() const;
    Recolour Change() const;

    SortingLayerId FIELD(sorting);
    int32_t FIELD(order) = 0;
    bool sortsItself = false;
    size_t listed = 0;  // index in DrawOrder's list of drawings
};

// The box around everything visible at a node and below it, in world units.
Rect WorldBounds(const Node& node);

}  // namespace engine
