#include "game/map/tiles/TileObjectRenderer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "game/map/grid/MapItem.h"
#include "game/map/tiles/ScriptableTile.h"
#include "game/map/tiles/SortingOrderTag.h"

using engine::Drawing;
using engine::Node;

COMPONENT(TileObjectRenderer)

void TileObjectRenderer::Resize(int32_t width, int32_t height)
{
    size_t cells = size_t(width) * size_t(height);
    if (objectMap.size() == cells) return;
    ClearChildren();
    objectMap.assign(cells, {});
}

Node* TileObjectRenderer::GetTileObject(Point point) const
{
    return tileMap->IsInBounds(point) ? objectMap[size_t(point.x + point.y * tileMap->MapWidth())].Get() : nullptr;
}

void TileObjectRenderer::ChangeTileMap(Point point, Node* object)
{
    if (!tileMap->IsInBounds(point)) return;
    objectMap[size_t(point.x + point.y * tileMap->MapWidth())] = object;
    if (object) object->SetParent(parent);
}

void TileObjectRenderer::UpdateTileAt(Point point)
{
    if (!tileMap->IsInBounds(point)) return;
    if (Node* old = GetTileObject(point)) {
        ChangeTileMap(point, nullptr);
        if (destroyInstance.Empty()) {
            old->Destroy();
        } else {
            destroyInstance.Raise(point, old);
        }
    }
    const ScriptableTile* tile = tileMap->GetTileAt(point);
    std::string name = tile ? tile->GetTile(*tileMap, point) : "";
    Node* made = nullptr;
    if (!name.empty()) {
        made = createInstance.Empty() ? engine::Templates::Make(name, parent)
                                      : createInstance.Raise(point, name).value_or(nullptr);
    }
    if (made) {
        if (auto* setter = made->Get<ITileIndexSetter>()) setter->SetTileIndex(tile->GetTileIndex(*tileMap, point));
        AddSortingOrderTags(made);
        made->SetName(point.ToString() + "_" + name);
        ChangeTileMap(point, made);
        made->SetPosition(PlaceOf(point, made->GetWithin<engine::SpriteView>(Node::Hidden::Skip)));
        ReOrder(point.ToVec2(), made);
    }
    renderTile.Raise(point, made);
}

// ---- sorting

void TileObjectRenderer::AddSortingOrderTags(Node* object)
{
    if (sortingMethod == SortingMethod::None) return;
    for (Drawing* part : object->GetAllWithin<Drawing>()) {
        // A canvas is sorted as a whole: its pictures and words stay on it, in front of other objects.
        if (const auto* canvas = engine::Canvas::Of(*part->node); canvas && canvas != part) continue;
        if (part->node->Get<SortingOrderTag>() || part->node->Get<SortingOrderTagImmune>()) continue;
        auto* tag = part->node->Add<SortingOrderTag>();
        tag->sortingOrder = part->Order();
        tag->zOrder = part->node->Position().z;
        tag->sortingLayer = part->SortingLayer() ? engine::SortingLayerId(part->SortingLayer()) : sortingLayer;
    }
}

int32_t TileObjectRenderer::GetSortingOrderValue(Point point) const
{
    return (orderInLayer - point.x - point.y * tileMap->MapWidth()) * orderDelta;
}

void TileObjectRenderer::ReOrder(engine::Vec2 cell, Node* object)
{
    if (sortingMethod == SortingMethod::None) return;
    float behind = float(tileMap->MapWidth()) * cell.y + cell.x;
    for (SortingOrderTag* tag : object->GetAllWithin<SortingOrderTag>()) {
        if (sortingMethod == SortingMethod::ZDepth) {
            engine::Vec3 place = tag->node->Position();
            tag->node->SetPosition({place.x, place.y, tag->zOrder + zDepthDelta * behind});
        } else if (auto* drawing = tag->node->Get<Drawing>()) {
            drawing->SetOrder(tag->sortingOrder + orderDelta * int32_t(float(orderInLayer) - behind));
            drawing->SetSortingLayer(int(tag->sortingLayer));
        }
    }
}

void TileObjectRenderer::SetSortingMethodOrder(Node* object, std::string_view sortingLayerName)
{
    if (sortingMethod != SortingMethod::SortingLayer) return;
    int layer = engine::SortingLayers().Number(sortingLayerName);
    // ReOrder restores only parts with a tag. The frame of a selected object has none, and stays below the object.
    for (SortingOrderTag* tag : object->GetAllWithin<SortingOrderTag>()) {
        if (auto* picture = tag->node->Get<engine::SpriteView>()) picture->SetSortingLayer(layer);
    }
}
