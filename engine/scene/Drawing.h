#pragma once
#include <span>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Node.h"
#include "engine/scene/Painter.h"

namespace engine {

struct Recolour;

// A change of looks with parameters by name, shared by many drawings or given to one. The values can be read back, so
// what a player would see can be tested without a picture.
//   any    _Hue (degrees), _Saturation and _Value (factors), _Color (multiplied in)
//   grey   the picture's brightness alone, as that of things that cannot be used now
//   crop   a round picture out of a square one
//   hole   a dark cover with an opening at _Center, in canvas units: _SliderX and _SliderY from its middle to its
//          edges, or _Slider for a round one
//   sweep  the part from the left that _Percent (0 to 1) reveals
struct Look {
    std::string name;  // "" is the plain look
    Dict<std::string, Color> values;

    float Number(const std::string& key, float otherwise = 0) const
    {
        const Color* value = values.Find(key);
        return value ? value->r : otherwise;
    }
};

// Everything that can be seen. A camera sorts what it sees by sorting layer, then order, then depth (the larger z lies
// further back), then place in the tree. Below a canvas the tree alone decides, and the canvas sorts as one thing; a
// drawing there that is given an order or a layer sorts by itself.
class Drawing : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    virtual void Draw(Painter& painter) = 0;
    virtual Rect LocalBounds() const = 0;  // in the node's own coordinates
    Rect WorldBounds() const;
    // Cameras that see nothing of this part of the world leave the drawing out. To have one, it must tell DrawOrder
    // whenever its bounds change by anything but its node's place.
    virtual Rect Reach() const { return {-1e9f, -1e9f, 2e9f, 2e9f}; }

    int SortingLayer() const { return int(sorting); }
    int32_t Order() const { return order; }
    void SetSortingLayer(int layer);
    void SetOrder(int32_t order);
    bool SortsItself() const { return sortsItself; }

    Color GetColor() const { return color; }
    virtual void SetColor(const Color& color) { this->color = color; }

    // The shared look, and values of this drawing alone that go before the shared ones.
    std::shared_ptr<const Look> look;
    void SetValue(const std::string& key, const Color& value);
    void SetValue(const std::string& key, float value) { SetValue(key, Color{value, 0, 0, 0}); }
    Color Value(const std::string& key, const Color& otherwise = {}) const;
    float Number(const std::string& key, float otherwise) const { return Value(key, {otherwise, 0, 0, 0}).r; }
    void ClearValues() { own.clear(); }

protected:
    // Paints a part of a texture over a rectangle of the node's own coordinates, in the drawing's colour and looks.
    // Without a texture it is plain colour.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, const Rect& box) const
    {
        Paint(painter, texture, part, box, node->World(), color);
    }
    // The same for one of several pieces, each at its own place and in its own color.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, const Rect& box, const Affine& world,
               const Color& color) const;
    // Triangles whose pictures lie within a part of the texture, in their own colours and the drawing's looks.
    void Paint(Painter& painter, const Texture* texture, const Rect& part, std::vector<Vertex> vertices,
               std::span<const int> indices) const;
    bool HasLooks() const { return look || !own.empty(); }
    // What the looks make of a colour: of one that stands alone, or of one that tints a picture.
    enum class Ink { Alone, OnPicture };
    Color InLooks(const Color& color, Ink ink) const;

    Color color;
    std::vector<std::pair<std::string, Color>> own;  // few, and together in memory, for each frame reads them

private:
    friend class DrawOrder;

    const std::string& LookName() const;
    Recolour Change() const;

    SortingLayerId sorting{};
    int32_t order = 0;
    bool sortsItself = false;
    size_t listed = 0;  // its place in a list of DrawOrder's
};

// The box around all that is drawn at a node and below it, in the world.
Rect WorldBounds(const Node& node);

}  // namespace engine
