#pragma once
#include <string>

#include "game/map/tiles/TileRenderer.h"

// Places one node in every cell that has a tile: an instance of the tile's template, or a node from
// OverrideCreateInstance.
class TileObjectRenderer : public TileRenderer {
public:
    void Resize(int32_t width, int32_t height) override;
    void UpdateTileAt(Point point) override;

    // Raised after each update of a cell, with the node that stands there now, or null.
    engine::Event<Point, engine::Node*>& OnRenderTile() { return renderTile; }
    // Handlers that create and destroy the nodes instead of this class, for nodes that come from pools.
    engine::Event<engine::Node*(Point, std::string)>& OverrideCreateInstance() { return createInstance; }
    engine::Event<Point, engine::Node*>& OverrideDestoryInstance() { return destroyInstance; }

    engine::Node* GetTileObject(Point point) const;  // null for empty cells and off the map
    // Records which node stands in the cell; null for none. The tile stays the same.
    void ChangeTileMap(Point point, engine::Node* object);

    // Gives the object's drawings the order of an object in that cell. For an object over several cells, pass their
    // middle; (-1, -1) lies in front of all cells.
    void ReOrder(engine::Vec2 cell, engine::Node* object);
    int32_t GetSortingOrderValue(Point point) const;
    void SetSortingMethodOrder(engine::Node* object, std::string_view sortingLayerName);  // until the next ReOrder

private:
    void AddSortingOrderTags(engine::Node* object);

    std::vector<engine::Ref<engine::Node>> objectMap;  // by x + y * width
    engine::Event<Point, engine::Node*> renderTile;
    engine::Event<engine::Node*(Point, std::string)> createInstance;
    engine::Event<Point, engine::Node*> destroyInstance;
};
