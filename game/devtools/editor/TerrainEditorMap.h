#pragma once
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "engine/Names.h"
#include "game/devtools/editor/TerrainEditorModel.h"
#include "game/map/grid/Point.h"
#include "game/map/records/MapDataCache.h"

class TileMap;
class TileObjectRenderer;

// The map that is being edited: its cell records, and five layers of tiles that always show them. All changes between
// BeginOperation and FinishOperation are undone as one step.
class TerrainEditorMap : public Component {
public:
    void Created() override;

    // Logs the faults of a map: objects that overlap or reach over its edge, and cells with an invalid kind of ground.
    static void LogFaults(const MapDataCache& map);
    // Shows another map, and forgets the undo history. The map appears half a second later, its colours after 1.5 s.
    void Open(MapDataCache opened);
    bool HasAppeared() const { return hasAppeared; }  // until then, tools would take the map for empty
    void Close();
    void Resize(int32_t width, int32_t height);  // cells that both sizes have keep what is on them
    Event<> resized;

    int32_t Width() const { return edited.data.width; }
    int32_t Height() const { return edited.data.height; }
    const MapDataCache& Data() const { return edited.data; }
    const MapGridGameData* At(Point cell) const;  // null off the map
    // The record of the object that covers the cell, null for none.
    const MapGridGameData* ObjectOver(Point cell) const;
    void Put(const MapGridGameData& record);
    void BatchChanges(
        const std::function<void()>& changes);  // for changes of many cells: redraws the dead land only once

    // ---- colours to try out for the tables. Maps do not store them
    struct Tint {
        float hue = 0, saturation = 1, brightness = 1;
        bool operator==(const Tint&) const = default;
    };
    void TintGround(int32_t kind, std::optional<Tint> tint);  // null brings back the table's colours
    void TintCovers(float times);
    std::optional<Tint> TintOf(Point cell) const;  // the present colours of the ground there

    // ---- history
    void BeginOperation();
    void FinishOperation();
    bool CanUndo() const { return !past.empty(); }
    bool CanRedo() const { return !future.empty(); }
    void Undo();
    void Redo();

    // ---- display
    TileMap* Layer(EditoryLayoutType type) const;
    void ShowLayer(TileMap& layer, bool isShown);
    void ShowAsPlayed(bool played);          // with clouds, without labels
    void DistinguishSealLock(int32_t area);  // its labels turn red

    TileMap *FIELD(wallMap), *FIELD(vegetationMap), *FIELD(objectMap), *FIELD(purificationMap), *FIELD(sealLockMap);

private:
    struct State {
        MapDataCache data;
        std::map<int32_t, Tint> tints;
        float coverTint = 1;
        bool operator==(const State& other) const;
    };

    void RestoreLast(std::vector<State>& from, std::vector<State>& to);
    void SetTile(TileMap& layer, Point cell, const std::string& tile);
    void ResizeLayers();
    void ShowAll();
    void Show(const MapGridGameData& record);
    void ShowCover(const MapGridGameData& record);
    void TintAll();
    void TintCell(Point cell);
    TileObjectRenderer& Renderer(const TileMap& layer) const;

    void OnWallRendererTile(Point cell, Node* made);
    void OnVegetationRederTile(Point cell, Node* made);
    void OnObjectRenderTile(Point cell, Node* made);
    void OnSealLockRederTile(Point cell, Node* made);

    std::set<TileMap*> stale;  // layers that changed while hidden, to be redrawn when they are shown
    State edited, before;
    std::vector<State> past, future;
    bool isShownAsPlayed = false, hasAppeared = false, isColoured = false;
    int32_t chosenArea = 0;
};
