#include "game/map/tiles/TileRenderer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"

using engine::Vec2;
using engine::Vec3;

COMPONENT(TileRenderer)

void TileRenderer::Created()
{
    if (!tileMap) tileMap = node->Get<TileMap>();
    if (!parent) parent = node->Find("TileRenderer");
    if (!parent) parent = node->AddChild("TileRenderer");
    Resize(tileMap->MapWidth(), tileMap->MapHeight());
}

void TileRenderer::FirstEnabled() { RefreshMap(); }

void TileRenderer::Enabled()
{
    tileMap->OnUpdateTileAt().AddOnce(this, &TileRenderer::UpdateTileAt);
    tileMap->OnUpdateTileMap().AddOnce(this, &TileRenderer::RefreshMap);
    tileMap->OnResize().AddOnce(this, &TileRenderer::Resize);
}

void TileRenderer::Disabled()
{
    tileMap->OnUpdateTileAt().Remove(this, &TileRenderer::UpdateTileAt);
    tileMap->OnUpdateTileMap().Remove(this, &TileRenderer::RefreshMap);
    tileMap->OnResize().Remove(this, &TileRenderer::Resize);
}

void TileRenderer::RefreshMap()
{
    for (int32_t x = 0; x < tileMap->MapWidth(); x++) {
        for (int32_t y = 0; y < tileMap->MapHeight(); y++) UpdateTileAt({x, y});
    }
    parent->SetPosition(parentOffset);
}

void TileRenderer::ClearChildren() { parent->DestroyChildren(); }

Vec3 TileRenderer::PlaceOf(Point point, const engine::SpriteView* picture) const
{
    Vec3 place = tileMap->Coordinate2LocalPosition(point.ToVec2());
    if (!autoPivot) return place;
    TileMap::CellShape cell = tileMap->Shape();
    Vec2 pivot = picture && picture->GetSprite() ? picture->GetSprite()->pivot : Vec2(0.5f, 0.5f);
    return place + Vec3((pivot - cell.pivot) * cell.size);
}
