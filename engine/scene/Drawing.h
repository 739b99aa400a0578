#pragma once
#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "engine/scene/Node.h"
#include "engine/scene/Painter.h"

namespace engine {

// A change of looks with parameters by name ("_Hue", "_Color", "_Center"), shared by many drawings or given to one. The
// values can be read back, so what a player would see can be tested without a picture.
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
// further back), then place in the tree. Below a canvas the tree alone decides, and the canvas sorts as one thing.
class Drawing : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    virtual void Draw(Painter& painter) = 0;
    virtual Rect LocalBounds() const = 0;  // in the node's own coordinates
    Rect WorldBounds() const;

    int SortingLayer() const { return layer; }
    int32_t Order() const { return order; }
    void SetSortingLayer(int layer);
    void SetOrder(int32_t order);

    Color GetColor() const { return color; }
    virtual void SetColor(const Color& color) { this->color = color; }

    // The shared look, and values of this drawing alone that go before the shared ones.
    std::shared_ptr<const Look> look;
    void SetValue(const std::string& key, const Color& value) { own[key] = value; }
    void SetValue(const std::string& key, float value) { own[key] = {value, 0, 0, 0}; }
    Color Value(const std::string& key, const Color& otherwise = {}) const;
    void ClearValues() { own.Clear(); }

protected:
    Color color;
    Dict<std::string, Color> own;

private:
    int layer = 0;
    int32_t order = 0;
};

}  // namespace engine
