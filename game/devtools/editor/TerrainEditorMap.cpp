#include "game/devtools/editor/TerrainEditorMap.h"

#include "game/core/Debug.h"
#include "game/core/Timer.h"
#include "game/map/entities/MapObject.h"
#include "game/map/tiles/MapTiles.h"
#include "game/map/tiles/TileMap.h"
#include "game/map/tiles/TileMeshRenderer.h"
#include "game/map/tiles/TileObjectRenderer.h"
#include "game/map/tiles/Wall.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

// The editor's label on a locked cell, which shows the id of the cell's area.
class SealockItem : public Component {
public:
    void SetTextIndex(int32_t id) { indexText->SetText(std::to_string(id)); }
    void SetInitColor() { background->SetColor({0.5f, 0.5f, 0.5f}); }
    void SetSelectColor() { background->SetColor({1, 0, 0}); }

private:
    SpriteView* FIELD(background);
    Label* FIELD(indexText);
};
COMPONENT(SealockItem)

COMPONENT(TerrainEditorMap)

namespace {

constexpr int32_t firstCovered = 100;  // the lowest id of a locked area with clouds
constexpr TerrainEditorMap::Tint deadThing{0, 0.2f, 0.7f};
constexpr size_t stepsKept = 200;

void Colour(const Node* made, const TerrainEditorMap::Tint& tint)
{
    if (!made) return;
    for (auto* part : made->GetAllWithin<engine::Drawing>()) {
        part->SetValue("_Hue", tint.hue);
        part->SetValue("_Saturation", tint.saturation);
        part->SetValue("_Value", tint.brightness);
    }
}

std::string Numbered(const char* name, int32_t id) { return id ? name + std::to_string(id) : ""; }

}  // namespace

void TerrainEditorMap::Created()
{
    Renderer(*wallMap).OnRenderTile().Add(this, &TerrainEditorMap::OnWallRendererTile);
    Renderer(*vegetationMap).OnRenderTile().Add(this, &TerrainEditorMap::OnVegetationRederTile);
    Renderer(*objectMap).OnRenderTile().Add(this, &TerrainEditorMap::OnObjectRenderTile);
    Renderer(*sealLockMap).OnRenderTile().Add(this, &TerrainEditorMap::OnSealLockRederTile);
}

TileObjectRenderer& TerrainEditorMap::Renderer(const TileMap& layer) const
{
    return *layer.node->Get<TileObjectRenderer>();
}

TileMap* TerrainEditorMap::Layer(EditoryLayoutType type) const
{
    TileMap* const layers[] = {vegetationMap, objectMap, purificationMap, sealLockMap};
    return layers[size_t(type)];
}

// ---- the records

void TerrainEditorMap::LogFaults(const MapDataCache& map)
{
    auto log = [&](const char* fault, const MapGridGameData& record, int32_t value) {
        Debug::LogErrorFormat(fault, record.x, record.y, value);
    };
    std::set<std::pair<int32_t, int32_t>> taken;
    for (const MapGridGameData& record : map.playerDataList) {
        if (record.hasVegetation == 1) log("有草皮的值不太对x:{0} y:{1} = {2}", record, record.hasVegetation);
        const MapObjectData* row = record.entityId ? TableDataMgr::GetSingleMapObjectData(record.entityId) : nullptr;
        if (!row || row->detachGrid) continue;
        Point area = MapObject::AreaOf(*row);
        if (record.x + area.x > map.width || record.y + area.y > map.height) {
            log("致命错误 -->>>> 这个物体是个NXN的  但是放在了地图边沿导致了地图越界X:{0} Y:{1} 的{2}", record,
                row->id);
        }
        bool isAlone = true;
        for (int32_t x = 0; x < area.x; x++) {
            for (int32_t y = 0; y < area.y; y++) isAlone &= taken.emplace(record.x + x, record.y + y).second;
        }
        if (!isAlone) log("致命错误 -- 有重复的物品添加,排查下表的正确性：X:{0} Y:{1}的{2}", record, row->id);
    }
}

void TerrainEditorMap::Open(MapDataCache opened)
{
    past.clear();
    future.clear();
    edited = {std::move(opened), {}, 1};
    chosenArea = 0;
    ResizeLayers();
    hasAppeared = isColoured = false;
    auto colour = [this] {
        isColoured = true;
        TintAll();
    };
    auto appear = [this, colour] {
        ShowAll();
        hasAppeared = true;
        Timer::AddDelayFunc(1, Alive(this, colour));
    };
    Timer::AddDelayFunc(0.5f, Alive(this, appear));
}

void TerrainEditorMap::Close() { Open({Width(), Height(), {}, {}}); }

void TerrainEditorMap::Resize(int32_t width, int32_t height)
{
    MapDataCache resized{width, height, {}, {}};
    for (int32_t x = 0; x < width; x++) {
        for (int32_t y = 0; y < height; y++) {
            const MapGridGameData* kept = At({x, y});
            resized.playerDataList.push_back(kept ? *kept : MapGridGameData{x, y});
        }
    }
    edited.data = std::move(resized);
    ResizeLayers();
    ShowAll();
}

const MapGridGameData* TerrainEditorMap::At(Point cell) const
{
    bool isOnMap = cell.x >= 0 && cell.y >= 0 && cell.x < Width() && cell.y < Height();
    auto index = size_t(cell.x * Height() + cell.y);
    return isOnMap && index < edited.data.playerDataList.size() ? &edited.data.playerDataList[index] : nullptr;
}

const MapGridGameData* TerrainEditorMap::ObjectOver(Point cell) const
{
    const MapGridGameData* here = At(cell);
    if (here && here->entityId) return here;
    constexpr int32_t largest = 4;  // no object covers more cells in one direction
    for (int32_t x = 0; x < largest; x++) {
        for (int32_t y = 0; y < largest; y++) {
            const MapGridGameData* anchor = At(cell - Point(x, y));
            const MapObjectData* row = anchor ? TableDataMgr::GetSingleMapObjectData(anchor->entityId) : nullptr;
            if (!row) continue;
            Point area = MapObject::AreaOf(*row);
            if (x < area.x && y < area.y) return anchor;
        }
    }
    return nullptr;
}

void TerrainEditorMap::BatchChanges(const std::function<void()>& changes)
{
    auto& marks = *purificationMap->node->Get<TileMeshRenderer>();
    marks.BeginBatch();
    changes();
    marks.EndBatch();
}

void TerrainEditorMap::Put(const MapGridGameData& record)
{
    const MapGridGameData* old = At({record.x, record.y});
    if (!old || *old == record) return;
    edited.data.playerDataList[size_t(record.x * Height() + record.y)] = record;
    Show(record);
}

// ---- history

bool TerrainEditorMap::State::operator==(const State& other) const
{
    return data.width == other.data.width && data.height == other.data.height && tints == other.tints &&
           data.playerDataList == other.data.playerDataList && coverTint == other.coverTint;
}

void TerrainEditorMap::BeginOperation()
{
    before = edited;
    // Drops what the layers have recorded for an undo of their own, which the editor does not use.
    for (TileMap* layer : {wallMap, vegetationMap, objectMap, purificationMap, sealLockMap}) layer->BeginOperation();
}

void TerrainEditorMap::FinishOperation()
{
    if (before == edited) return;
    future.clear();
    past.push_back(std::move(before));
    if (past.size() > stepsKept) past.erase(past.begin());
}

void TerrainEditorMap::Undo() { RestoreLast(past, future); }
void TerrainEditorMap::Redo() { RestoreLast(future, past); }

void TerrainEditorMap::RestoreLast(std::vector<State>& from, std::vector<State>& to)
{
    if (from.empty()) return;
    State left = std::exchange(edited, std::move(from.back()));
    from.pop_back();
    if (left.data.width != Width() || left.data.height != Height()) {
        ResizeLayers();
        ShowAll();
    } else {
        BatchChanges([&] {
            for (size_t i = 0; i < edited.data.playerDataList.size(); i++) {
                const MapGridGameData& record = edited.data.playerDataList[i];
                if (!(record == left.data.playerDataList[i])) Show(record);
            }
        });
        if (left.tints != edited.tints || left.coverTint != edited.coverTint) TintAll();
    }
    to.push_back(std::move(left));
}

// ---- the layers

void TerrainEditorMap::ResizeLayers()
{
    for (TileMap* layer : {wallMap, vegetationMap, objectMap, purificationMap, sealLockMap}) {
        layer->ResizeMap(Width(), Height(), TileMap::Tiles::Drop);
        layer->node->Get<TileRenderer>()->Resize(Width(), Height());
        layer->Reset();
        if (!layer->node->IsActive()) stale.insert(layer);
    }
    resized.Raise();
}

void TerrainEditorMap::SetTile(TileMap& layer, Point cell, const std::string& tile)
{
    const ScriptableTile* wanted = tile.empty() ? nullptr : MapTiles::Find(tile);
    if (!wanted && !layer.GetTileAt(cell)) return;
    layer.SetTileAndUpdateNeighbours(cell, wanted);
    if (!layer.node->IsActive()) stale.insert(&layer);
}

void TerrainEditorMap::ShowLayer(TileMap& layer, bool isShown)
{
    layer.node->SetActive(isShown);
    if (isShown && stale.erase(&layer)) layer.node->Get<TileRenderer>()->RefreshMap();
}

void TerrainEditorMap::ShowAll()
{
    BatchChanges([this] {
        for (const MapGridGameData& record : edited.data.playerDataList) Show(record);
    });
}

void TerrainEditorMap::Show(const MapGridGameData& record)
{
    Point cell(record.x, record.y);
    SetTile(*wallMap, cell, record.hasTerrain ? "wallTile" : "");
    SetTile(*vegetationMap, cell, record.hasVegetation ? "vegetationTile" : "");
    SetTile(*objectMap, cell, Numbered("Tile", record.entityId));
    SetTile(*purificationMap, cell, Numbered("purificationTile", record.purificationLevel));
    ShowCover(record);
}

void TerrainEditorMap::ShowCover(const MapGridGameData& record)
{
    const char* tile = record.sealLockId < firstCovered ? "" : isShownAsPlayed ? "sealLockTile" : "editingSealLockTile";
    SetTile(*sealLockMap, {record.x, record.y}, tile);
}

void TerrainEditorMap::ShowAsPlayed(bool played)
{
    isShownAsPlayed = played;
    for (const MapGridGameData& record : edited.data.playerDataList) ShowCover(record);
}

void TerrainEditorMap::DistinguishSealLock(int32_t area)
{
    chosenArea = area;
    for (const MapGridGameData& record : edited.data.playerDataList) {
        Node* made = Renderer(*sealLockMap).GetTileObject({record.x, record.y});
        if (made) OnSealLockRederTile({record.x, record.y}, made);
    }
}

void TerrainEditorMap::OnWallRendererTile(Point cell, Node* made)
{
    const MapGridGameData* record = At(cell);
    auto* wall = made ? made->Get<Wall>() : nullptr;
    if (wall && record) wall->SetGround(TableDataMgr::GetSingleVegetationData(record->hasVegetation));
}

void TerrainEditorMap::OnVegetationRederTile(Point cell, Node* made)
{
    const MapGridGameData* record = At(cell);
    if (!made || !record || !record->hasVegetation) return;  // the node is about to be removed
    auto* ground = made->Get<MapObject>();
    ground->isVegetation = true;
    ground->SetVegetationId(record->hasVegetation);
    TintCell(cell);
}

// Objects that move freely stand in the middle of their cell, all others at the corner of their cells.
void TerrainEditorMap::OnObjectRenderTile(Point cell, Node* made)
{
    const MapGridGameData* record = At(cell);
    const MapObjectData* row = record ? TableDataMgr::GetSingleMapObjectData(record->entityId) : nullptr;
    if (!made || !row) return;
    made->Get<MapObject>()->isEntity = true;
    Point area = MapObject::AreaOf(*row);
    Vec2 middle = cell.ToVec2() + (area - Point::one).ToVec2() / 2;
    if (row->detachGrid) made->SetPosition(objectMap->Coordinate2WorldPosition(cell.ToVec2() + Vec2(0.5f, 0.5f)));
    Renderer(*objectMap).ReOrder(middle, made);
    TintCell(cell);
}

void TerrainEditorMap::OnSealLockRederTile(Point cell, Node* made)
{
    const MapGridGameData* record = At(cell);
    if (!made || !record) return;
    auto* label = made->Get<SealockItem>();
    if (!label) return Colour(made, {0, 1, edited.coverTint});
    label->SetTextIndex(record->sealLockId);
    if (record->sealLockId == chosenArea) {
        label->SetSelectColor();
    } else {
        label->SetInitColor();
    }
}

// ---- colours

void TerrainEditorMap::TintGround(int32_t kind, std::optional<Tint> tint)
{
    if (tint) {
        edited.tints[kind] = *tint;
    } else {
        edited.tints.erase(kind);
    }
    TintAll();
}

void TerrainEditorMap::TintCovers(float times)
{
    edited.coverTint = times;
    TintAll();
}

void TerrainEditorMap::TintAll()
{
    for (const MapGridGameData& record : edited.data.playerDataList) {
        TintCell({record.x, record.y});
        OnSealLockRederTile({record.x, record.y}, Renderer(*sealLockMap).GetTileObject({record.x, record.y}));
    }
}

void TerrainEditorMap::TintCell(Point cell)
{
    if (!isColoured) return;
    const MapGridGameData& record = *At(cell);
    const DeadLandData* dead = TableDataMgr::GetSingleDeadLandData(record.purificationLevel);
    Colour(Renderer(*objectMap).GetTileObject(cell), dead ? deadThing : Tint());
    Node* made = Renderer(*vegetationMap).GetTileObject(cell);
    if (!made) return;
    auto* ground = made->Get<MapObject>();
    if (dead) {
        ground->DisplayAsUnlockButDead(dead, true);
    } else {
        ground->DisplayAsUnLockAndCured();
    }
    auto own = edited.tints.find(record.hasVegetation);
    if (own == edited.tints.end()) return;
    Tint tint = own->second;
    if (dead) tint = {tint.hue, tint.saturation * dead->saturation, tint.brightness * dead->brightness};
    Colour(made, tint);
}

std::optional<TerrainEditorMap::Tint> TerrainEditorMap::TintOf(Point cell) const
{
    const Node* made = Renderer(*vegetationMap).GetTileObject(cell);
    const auto* picture = made ? made->GetWithin<engine::Drawing>() : nullptr;
    if (!picture) return {};
    return Tint{picture->Number("_Hue", 0), picture->Number("_Saturation", 1), picture->Number("_Value", 1)};
}
