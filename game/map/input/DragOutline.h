#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/SpriteView.h"

class MapGrid;
class MapObject;

// The frame that is drawn on a cell, or the ring below a free object, while something is selected or dragged.
class DragOutline : public engine::Component {
public:
    static constexpr engine::Color CAN_MOVE_CAN_MERGE = engine::Color::Hex(0x7AFF32);
    static constexpr engine::Color CAN_MOVE_NO_MERGE = engine::Color::Hex(0x292742);
    static constexpr engine::Color NO_MOVE_NO_MERGE = engine::Color::Hex(0x0D0D0E);
    static constexpr engine::Color NO_PLACE = engine::Color::Hex(0xF93232);
    static constexpr engine::Color TIP = engine::Color::Hex(0x1232A6);

    void InitCell(const engine::Color& color, int32_t order);
    void InitNoPostion(const engine::Color& color, int32_t order);

private:
    void Init(std::string_view sprite, const engine::Color& color, int32_t order);
};

// A group of outlines that are removed together. The outlines of all groups come from one pool.
class DragOutlines {
public:
    DragOutlines() = default;
    DragOutlines(const DragOutlines&) = delete;

    // Puts a frame on a cell. With a carrier, the frame moves along with that node.
    void Add(const MapGrid& cell, const engine::Color& color, int32_t order = 0, engine::Node* carrier = nullptr);
    // Outlines a whole object, in the colour that tells whether the player can move and merge it.
    void AddAround(const MapObject& object);
    void Clear();

private:
    std::vector<engine::Ref<DragOutline>> all;
};
