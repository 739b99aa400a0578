#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/map/grid/Point.h"

class MapGrid;
struct VegetationData;

// Hears which of a tile's variants stands in its cell, such as the sides on which it has neighbours.
class ITileIndexSetter {
public:
    virtual ~ITileIndexSetter() = default;
    virtual void SetTileIndex(int32_t tileIndex) = 0;
};

// Whatever stands in the cells of the map: the land itself, its covers, and the objects on it. It knows its layer and
// the cells that it covers.
class MapItem : public engine::Component, public ITileIndexSetter {
public:
    void OnTake() override;
    void SetTileIndex(int32_t) override {}

    // Set by the layer that it stands on; the land's edge and what stands nowhere have none of them.
    bool isVegetation = false;
    bool isEntity = false;
    bool isSealLock = false;
    bool isBridge = false;

    // The cell with the lowest x and y of those that it covers. It outlasts their loss.
    Point StaticPos() const { return staticPos; }
    void SetStaticPos(Point point);
    engine::Event<>& Event_StaticPosRefresh() { return staticPosRefresh; }

    // The cells that it covers, its anchor first, then by x and by y; none while it is off the grid.
    std::vector<MapGrid*> staticMapGridList;

    Point InstantPos() const;  // the cell over which it is right now

    bool IsPurified() const;  // it covers cells, and all of them are cured
    // The same for what may also float without a cell, as loot balls do.
    bool IsTrophyBallPurified() const { return staticMapGridList.empty() || IsPurified(); }

    // ---- what grows on a piece of ground
    int32_t hue = 0;
    int32_t VegetationId() const { return vegetationId; }
    void SetVegetationId(int32_t id);
    const VegetationData* GetVegetationData() const { return vegetationData; }
    void SetVegetationData(const VegetationData* data);  // and looks like it from now on

private:
    Point staticPos;
    engine::Event<> staticPosRefresh;
    int32_t vegetationId = 0;
    const VegetationData* vegetationData = nullptr;
};
