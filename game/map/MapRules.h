#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "game/map/grid/Point.h"

class MapObject;
enum class GameState;

// What the map has to leave to the features, because it differs between the island, chapters, the festival and raids.
// This class has the answers of a map without features.
class MapRules {
public:
    virtual ~MapRules() = default;

    static const MapRules& Here();  // those of the map in play
    static void Set(GameState place, std::unique_ptr<MapRules> rules);

    virtual bool CanUseObjects() const { return true; }  // if not, the player can only move the map
    virtual bool CanDrag(Point) const { return true; }   // whether the player may drag an object to the cell
    // The cell to which an object goes that the player drags over this one.
    virtual Point DragTarget(Point cell) const { return cell; }
    // Counts gems that a tap is about to give. False if the map may not give so many; then the player gets none.
    virtual bool CountGemsIfAllowed(int32_t) const { return true; }
    // The id of what a merge of these objects brings besides its results; 0 for nothing.
    virtual int32_t ExtraOfMerge(int32_t) const { return 0; }

    // Cells that raiders have left dead while the player was away.
    virtual std::vector<Point> DarkenedCells() const { return {}; }

    // ---- only for raids
    // The dragon that comes when the player calls one to an object, or null.
    virtual MapObject* FindRaider(const MapObject&) const { return nullptr; }

    // ---- only for the festival: deals that need the server's consent. With it, TapJob::HandedIn and
    // SpecialBall::Unlocked follow.
    virtual void HandIn(MapObject& light) const;
    virtual void OpenBall(MapObject& ball, int32_t price) const;
};
