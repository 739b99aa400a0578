#include "game/map/tiles/TileMeshRenderer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/MeshView.h"
#include "engine/scene/SpriteView.h"
#include "engine/scene/Template.h"
#include "game/core/Debug.h"
#include "game/map/tiles/ScriptableTile.h"

using engine::Color;
using engine::MeshView;
using engine::Node;
using engine::Rect;
using engine::SpriteView;
using engine::Vec2;

COMPONENT(TileMeshRenderer)

namespace {

// Adds each sprite that is drawn with it to the mesh, at the place of the sprite's cell.
struct MeshPainter : engine::Painter {
    MeshPainter(MeshView& mesh, Vec2 place) : mesh(mesh), place(place) {}

    void Picture(const engine::Texture*, const Rect& part, const engine::Affine&, const Rect& box, const Color& color,
                 engine::Blend) override
    {
        const int first = int(mesh.vertices.size());
        for (Vec2 way : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
            const Vec2 pixel(part.x + part.width * way.x, part.y + part.height * (1 - way.y));
            mesh.vertices.push_back({place + box.Min() + box.Size() * way, pixel, color});
        }
        for (int corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(first + corner);
    }
    void Begin(const View&, engine::Texture*, const Color&) override {}
    void End() override {}
    void Mesh(const engine::Texture*, std::span<const engine::Vertex>, std::span<const int>, const engine::Affine&,
              engine::Blend) override
    {
    }
    void SetClip(std::optional<Rect>) override {}

    MeshView& mesh;
    Vec2 place;
};

}  // namespace

void TileMeshRenderer::RefreshMap()
{
    UpdateTileAt({});
    parent->SetPosition(parentOffset);
}

void TileMeshRenderer::UpdateTileAt(Point)
{
    if (!isBatching) GenerateMesh();
}

void TileMeshRenderer::EndBatch()
{
    isBatching = false;
    GenerateMesh();
}

void TileMeshRenderer::SetUpMesh()
{
    if (mesh) return;
    mesh = parent->AddChild("mesh")->Add<MeshView>();
    mesh->SetColor(color);
    mesh->SetSortingLayer(int(sortingLayer));
    mesh->SetOrder(orderInLayer);
    models = mesh->node->AddChild("models");
    models->SetActive(false);
    templatePictures.clear();
}

void TileMeshRenderer::GenerateMesh()
{
    SetUpMesh();
    mesh->texture = nullptr;
    mesh->vertices.clear();
    mesh->indices.clear();
    // From the back to the front.
    for (int32_t x = tileMap->MapWidth() - 1; x >= 0; x--) {
        for (int32_t y = tileMap->MapHeight() - 1; y >= 0; y--) {
            const ScriptableTile* tile = tileMap->GetTileAt({x, y});
            const std::string name = tile ? tile->GetTile(*tileMap, {x, y}) : "";
            if (!name.empty()) Add({x, y}, name);
        }
    }
}

void TileMeshRenderer::Add(Point point, const std::string& templateName)
{
    SpriteView* picture = PictureOf(templateName);
    if (!picture) return Debug::LogErrorFormat("The tile at x:{0} y:{1} has no picture", point.x, point.y);
    if (!picture->GetSprite()) {
        return Debug::LogErrorFormat("TileMeshRenderer Error: sprite is null at x:{0} y:{1}", point.x, point.y);
    }
    if (!mesh->texture) mesh->texture = picture->GetSprite()->texture;
    if (mesh->texture != picture->GetSprite()->texture) {
        return Debug::LogErrorFormat("TileMeshRenderer Error: There are different atals at x:{0} y:{1}", point.x,
                                     point.y);
    }
    MeshPainter painter(*mesh, PlaceOf(point, picture).XY());
    picture->Draw(painter);
}

SpriteView* TileMeshRenderer::PictureOf(const std::string& templateName)
{
    auto [known, isNew] = templatePictures.try_emplace(templateName);
    const Node* model = isNew ? engine::Templates::Make(templateName, models) : nullptr;
    if (model) known->second = model->GetWithin<SpriteView>(Node::Hidden::Skip);
    return known->second;
}
