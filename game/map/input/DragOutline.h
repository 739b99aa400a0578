#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/SpriteView.h"

class MapGrid;
class MapObject;

// The frame that is drawn on a cell, or the ring below a free object, while something is selected or dragged.
class DragOutline : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;

    static constexpr engine::Color CAN_MOVE_CAN_MERGE = engine::Color::Hex(0x7AFF32);
    // Dark, but half clear: nothing is wrong with what does not merge.
    static constexpr engine::Color CAN_MOVE_NO_MERGE = engine::Color::Hex(0x292742, 0.5f);
    static constexpr engine::Color NO_MOVE_NO_MERGE = engine::Color::Hex(0x0D0D0E, 0.5f);
    static constexpr engine::Color NO_PLACE = engine::Color::Hex(0xF93232);
    static constexpr engine::Color TIP = engine::Color::Hex(0x123AA6);

    void InitCell(const engine::Color& color, int32_t order);
    void InitNoPostion(const engine::Color& color, int32_t order);

private:
    void Init(std::string_view sprite, const engine::Color& color, int32_t order);
};

// The outlines of one purpose, to be taken away together. They come from one pool.
class DragOutlines {
public:
    DragOutlines() = default;
    DragOutlines(const DragOutlines&) = delete;

    // On a cell; with a carrier it goes along with that node from there.
    void Add(const MapGrid& cell, const engine::Color& color, int32_t order = 0, engine::Node* carrier = nullptr);
    // Around all of an object, in the colour that tells what can be done with it.
    void AddAround(const MapObject& object);
    void Clear();

private:
    std::vector<engine::Ref<DragOutline>> all;
};
