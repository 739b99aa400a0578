#pragma once
#include <string>

#include "game/map/tiles/TileRenderer.h"

// Places one thing in every cell that has a tile: a copy of the tile's template, or what its owner hands out instead.
class TileObjectRenderer : public TileRenderer {
public:
    void Bind(engine::Binder& binder) override;
    void Resize(int32_t width, int32_t height) override;
    void UpdateTileAt(Point point) override;

    // After every update, with the thing that stands there now or null.
    engine::Event<Point, engine::Node*>& OnRenderTile() { return renderTile; }
    // In place of copies and of their end, for things that come from pools.
    engine::Event<engine::Node*(Point, std::string)>& OverrideCreateInstance() { return createInstance; }
    engine::Event<Point, engine::Node*>& OverrideDestoryInstance() { return destroyInstance; }

    engine::Node* GetTileObject(Point point) const;  // null off the map too
    // Notes that the thing, or nothing, stands there now. The tiles stay as they are.
    void ChangeTileMap(Point point, engine::Node* object);

    // Sorts the object's parts as those of a thing in that cell. (-1, -1) lies in front of them all, and things over
    // several cells sort by their middle.
    void ReOrder(engine::Vec2 cell, engine::Node* object);
    int32_t GetSortingOrderValue(Point point) const;
    void SetSortingMethodOrder(engine::Node* object, std::string_view sortingLayerName);  // until the next ReOrder

private:
    void CheckSoringOrderTag(engine::Node* object);

    std::vector<engine::Ref<engine::Node>> objectMap;  // by x + y * width
    engine::Event<Point, engine::Node*> renderTile;
    engine::Event<engine::Node*(Point, std::string)> createInstance;
    engine::Event<Point, engine::Node*> destroyInstance;
};
