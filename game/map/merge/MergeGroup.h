#pragma once
#include <optional>
#include <vector>

#include "engine/core/Owner.h"

class MapGrid;
class MapObject;

// Alike things that would merge around a cell or, for free ones, around the place of the one that is dragged.
struct MergeGroup {
    std::vector<engine::Ref<MapObject>> members;   // the dragged one first
    std::vector<engine::Ref<MapObject>> inTheWay;  // what stands where the dragged one would, and is none of them
    MapGrid* target = nullptr;                     // where they come together

    // Looks only; nothing on the map changes. Nothing when no group forms.
    static std::optional<MergeGroup> Find(MapObject& object, MapGrid* grid);
    // The group of something a merge has just made: those around it, but none on the cells of that merge.
    static std::optional<MergeGroup> FindNext(const std::vector<engine::Ref<MapObject>>& made,
                                              const std::vector<MapGrid*>& lastMoveGridList);

private:
    static std::optional<MergeGroup> FindFree(MapObject& object, MapGrid* grid);
    void FourDirFindTile(const std::vector<MapGrid*>& grids, const MapObject& ori,
                         const std::vector<MapGrid*>& lastMoveGridList);
    void AddMapObjectToDeletList(MapGrid* cell, const MapObject& ori, const std::vector<MapGrid*>& lastMoveGridList);
    bool Has(const MapObject* object) const;
};
