#pragma once
#include <vector>

#include "engine/core/Random.h"
#include "engine/input/Gestures.h"
#include "engine/scene/Camera.h"
#include "engine/scene/SpriteView.h"

// An island to look at and touch while the real map is being built: 35 by 35 cells of grass, dead land and sea, some
// 600 things that can be dragged from cell to cell, and dragons that wander over them.
class SampleIsland : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    static constexpr int side = 35;

    engine::Camera* mapCamera = nullptr;

private:
    enum class Land : uint8_t { Sea, Grass, Sand, Dead, Locked };
    struct Cell {
        Land land = Land::Sea;
        engine::Node* thing = nullptr;
    };
    struct Place {
        int x = 0, y = 0;
        bool operator==(const Place&) const = default;
    };

    static engine::Vec2 PlaceOf(Place cell);  // in the world
    static Place CellAt(engine::Vec2 world);
    Cell& At(Place cell);
    bool IsLand(Place cell);
    bool IsFree(Place cell);

    void Shape();
    void BuildSea();
    void BuildCell(Place cell);
    void BuildThings();
    void AddThing(Place cell, std::string_view sprite);
    void AddDragon(Place cell, std::string_view sprite);
    engine::Routine Wander(engine::Ref<engine::Node> dragon);
    engine::SpriteView* Put(engine::Node* parent, std::string_view sprite, engine::Vec2 place, std::string_view layer,
                            int32_t order = 0);

    void OnDrag(const engine::Gesture& gesture);
    void OnPinch(const engine::Gesture& gesture);
    void Carry(engine::Vec2 world);
    void Drop();
    void Zoom(float factor, engine::Vec2 screen);

    std::vector<Cell> cells;
    engine::Random random{20};
    engine::Node* sea = nullptr;
    engine::SpriteView* outline = nullptr;

    engine::Node* carried = nullptr;
    Place carriedFrom;
    engine::Vec2 glide;
    bool panning = false;
};
