#pragma once
#include "engine/scene/Layers.h"
#include "game/map/tiles/TileMap.h"

namespace engine {
class SpriteView;
}

// The base of all renderers of tile maps. Stands on the map's node and updates cells when the map raises its events.
// Everything it shows lies below a node of its own.
class TileRenderer : public engine::Component {
public:
    enum class SortingMethod { None, SortingLayer, ZDepth };

    void Created() override;
    void FirstEnabled() override;
    void Enabled() override;
    void Disabled() override;

    virtual void Resize(int32_t width, int32_t height) = 0;
    virtual void UpdateTileAt(Point point) = 0;
    virtual void RefreshMap();  // updates every cell, column by column
    void ClearChildren();

    engine::Color FIELD(color);  // tints the whole map; only for TileMeshRenderer
    SortingMethod FIELD(sortingMethod) = SortingMethod::SortingLayer;
    engine::SortingLayerId FIELD(sortingLayer);  // for drawings that have none of their own
    int32_t FIELD(orderInLayer) = 0;
    int32_t FIELD(orderDelta) = 10;  // difference in drawing order between a cell and the next
    float FIELD(zDepthDelta) = 0.1f;
    bool FIELD(autoPivot) = true;  // a picture of a cell's size covers the cell exactly, whatever its pivot is
    engine::Vec3 FIELD(parentOffset);

    TileMap* tileMap = nullptr;
    engine::Node* parent = nullptr;  // parent of everything that is shown

protected:
    engine::Vec3 PlaceOf(Point point, const engine::SpriteView* picture) const;
};
