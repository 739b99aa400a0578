#pragma once
#include "engine/scene/Layers.h"
#include "game/map/tiles/TileMap.h"

namespace engine {
class SpriteView;
}

// Shows a tile map. It sits on the map's node, follows what the map tells it, and draws below a node of its own.
class TileRenderer : public engine::Component {
public:
    enum class SortingMethod { None, SortingLayer, ZDepth };

    void Bind(engine::Binder& binder) override;
    void Created() override;
    void FirstEnabled() override;
    void Enabled() override;
    void Disabled() override;

    virtual void Resize(int32_t width, int32_t height) = 0;
    virtual void UpdateTileAt(Point point) = 0;
    virtual void RefreshMap();  // every cell, columns first
    void ClearChildren();

    SortingMethod sortingMethod = SortingMethod::SortingLayer;
    engine::SortingLayerId sortingLayer{};  // of the parts that have none
    int32_t orderInLayer = 0;
    int32_t orderDelta = 10;  // between a cell and the next
    float zDepthDelta = 0.1f;
    bool autoPivot = true;  // moves pictures so that their pivots come to lie on the cells'
    engine::Vec3 parentOffset;

    TileMap* tileMap = nullptr;
    engine::Node* parent = nullptr;  // of all that is drawn

protected:
    engine::Vec3 PlaceOf(Point point, const engine::SpriteView* picture) const;
};
