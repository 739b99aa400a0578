#pragma once
#include <string>
#include <unordered_map>

#include "game/map/tiles/TileRenderer.h"

namespace engine {
class MeshView;
}

// Draws a whole tile map as one mesh, made of the first picture in each tile's template. The cells have no nodes, so
// this suits layers that are only looked at, as in the map editor. All pictures have to lie in one atlas.
class TileMeshRenderer : public TileRenderer {
public:
    void Resize(int32_t, int32_t) override { GenerateMesh(); }
    void RefreshMap() override;
    void UpdateTileAt(Point) override;  // builds the whole mesh again

    // All changes between these two calls build the mesh only once.
    void BeginBatch() { isBatching = true; }
    void EndBatch();

private:
    void SetUpMesh();
    void GenerateMesh();
    void Add(Point point, const std::string& templateName);
    engine::SpriteView* PictureOf(const std::string& templateName);

    engine::Ref<engine::MeshView> mesh;
    engine::Node* models = nullptr;  // hidden; below it one instance of each template, whose picture serves all cells
    std::unordered_map<std::string, engine::SpriteView*> templatePictures;
    bool isBatching = false;
};
