#pragma once
#include <optional>
#include <vector>

#include "engine/core/Owner.h"

class MapGrid;
class MapObject;

// The objects that merge when one of them is dropped at a cell. Those on cells must touch each other. Free objects,
// such as dragons, must be near the dragged one.
struct MergeGroup {
    std::vector<engine::Ref<MapObject>> members;   // the dragged object first
    std::vector<engine::Ref<MapObject>> inTheWay;  // other objects on the cells that the dragged one would cover
    // The cell where the members come together. Free ones only lean towards it in the preview, and meet at the first.
    MapGrid* target = nullptr;

    // Empty when no group forms.
    static std::optional<MergeGroup> Find(MapObject& object, MapGrid* grid);
    // The next group of a chain: what a merge has just made, together with its neighbours. Objects on `usedCells`, the
    // cells of that merge, do not join.
    static std::optional<MergeGroup> FindNext(const std::vector<engine::Ref<MapObject>>& made,
                                              const std::vector<MapGrid*>& usedCells);

private:
    static std::optional<MergeGroup> FindFree(MapObject& object, MapGrid* grid);
    // Adds the objects beside these cells that can merge with `first`, then their neighbours, and so on.
    void AddNeighbours(const std::vector<MapGrid*>& cells, const MapObject& first,
                       const std::vector<MapGrid*>& usedCells);
    void AddOccupant(MapGrid* cell, const MapObject& first, const std::vector<MapGrid*>& usedCells);
    bool Has(const MapObject* object) const;
};
