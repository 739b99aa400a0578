#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/map/grid/Point.h"

class MapGrid;
struct VegetationData;

// For nodes whose looks depend on the variant of their tile. TileObjectRenderer tells a new node the variant's index,
// which may stand for the sides on which the cell has neighbours.
class ITileIndexSetter {
public:
    virtual ~ITileIndexSetter() = default;
    virtual void SetTileIndex(int32_t tileIndex) = 0;
};

// The base of everything that stands in the map's cells: pieces of land, the clouds over locked land, and objects.
// Knows its layer and the cells that it covers.
class MapItem : public engine::Component, public ITileIndexSetter {
public:
    void OnTake() override;
    void SetTileIndex(int32_t) override {}

    // The layer on which the item stands. All are false for the land's edge and for items that stand on no layer.
    bool isVegetation = false;
    bool isEntity = false;
    bool isSealLock = false;
    bool isBridge = false;

    // The anchor: the covered cell with the lowest x and y. Keeps its value when the item leaves its cells.
    Point StaticPos() const { return staticPos; }
    void SetStaticPos(Point point);
    engine::Event<>& Event_StaticPosRefresh() { return staticPosRefresh; }

    // The covered cells, column by column from the anchor on; empty for items without cells, such as free dragons.
    std::vector<MapGrid*> staticMapGridList;

    Point InstantPos() const;  // the cell at its present position

    bool IsPurified() const;  // whether it covers cells and all of them are cured
    // Like IsPurified, but also true for items without cells, such as floating loot balls.
    bool IsTrophyBallPurified() const { return staticMapGridList.empty() || IsPurified(); }

    // ---- the vegetation of a piece of ground
    int32_t hue = 0;
    int32_t VegetationId() const { return vegetationId; }
    void SetVegetationId(int32_t id);
    const VegetationData* GetVegetationData() const { return vegetationData; }
    void SetVegetationData(const VegetationData* data);  // also changes the looks

private:
    Point staticPos;
    engine::Event<> staticPosRefresh;
    int32_t vegetationId = 0;
    const VegetationData* vegetationData = nullptr;
};
