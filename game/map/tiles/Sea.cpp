#include "game/map/tiles/Sea.h"

#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/MeshView.h"
#include "engine/scene/Scene.h"
#include "game/core/GlobalVariable.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapBuild.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/tiles/SortingOrderTag.h"
#include "game/map/widgets/HotSpot.h"
#include "game/presentation/RendererCull.h"

using engine::Color;
using engine::Node;
using engine::Random;

COMPONENT(Sea)

namespace {

bool IsNearLand(Point point)
{
    constexpr Point around{2, 2};
    for (const MapGrid* cell : MapCells::GetContainMapGridDatas(point - around, around * 2 + Point::one)) {
        if (cell->Vegetation()) return true;
    }
    return false;
}

}  // namespace

void Sea::Created()
{
    auto* sheet = node->Add<engine::MeshView>();
    Color top = Color::Hex(0x55CBDD), bottom = Color::Hex(0x2C95C4);
    sheet->vertices = {{{-1, -1}, {}, bottom}, {{-1, 1}, {}, top}, {{1, 1}, {}, top}, {{1, -1}, {}, bottom}};
    sheet->indices = {0, 1, 2, 0, 2, 3};
    sheet->SetSortingLayer(engine::SortingLayers().Number("Sea"));
    MapBuild::Event_MapInitialzeLoadFinish().Add(this, &Sea::Scatter);
}

void Sea::LateUpdate()
{
    engine::Vec2 seen = node->GetAbove<engine::Camera>()->Visible().Size();
    node->SetScale({seen.x / 2, seen.y / 2, 1});
}

void Sea::Scatter()
{
    PlaceWaves();
    PlaceDecorations();
}

void Sea::PlaceWaves()
{
    for (Node* wave : wavePool.GetOutPoolList()) wavePool.RecycleInstance(wave);
    Random& random = Random::Shared();
    for (int i = 0; i < 90; i++) {
        Point cell{random.Int(-8, MapCells::MapWidth() + 8), random.Int(-8, MapCells::MapHeight() + 8)};
        if (IsNearLand(cell)) continue;
        Node* wave = wavePool.GetInstance();
        wave->SetPosition(MapCells::GetWorldPosByPoint(cell));
        Tween swell = engine::Tweens::To(wave, engine::Scale, engine::Vec3(1.2f, 1, 1), 2.4f)
                          .Ease(engine::Ease::InOutSine)
                          .Loops(-1, engine::Loop::BackAndForth)
                          .Delay(random.Float(0, 2.4f));
        RendererCull::RegisterRenderer(wave->GetWithin<engine::Drawing>(), swell);
    }
}

// Decorations lie outside the map with one cell between, and keep clear of the hot spots off the coast.
void Sea::PlaceDecorations()
{
    for (DecorateTerrain* old : decorateTerrainPool.GetOutPoolList()) decorateTerrainPool.RecycleInstance(old);
    constexpr int32_t margin = 4;
    std::vector<Point> emptyGrid;
    for (int32_t x = -margin; x < MapCells::MapWidth() + margin; x++) {
        for (int32_t y = -margin; y < MapCells::MapHeight() + margin; y++) {
            bool outside = x <= -2 || y <= -2 || x > MapCells::MapWidth() || y > MapCells::MapHeight();
            bool isBehindIsland = OnIsland() && x >= 32 && y >= 32;
            if (outside && !isBehindIsland) emptyGrid.push_back({x, y});
        }
    }
    size_t count = std::max<size_t>(4, emptyGrid.size() / 20);
    for (const HotSpot* spot : engine::Scene::Root()->GetAllWithin<HotSpot>()) {
        constexpr float room = 3;
        std::erase_if(emptyGrid, [place = spot->node->WorldPosition()](Point cell) {
            return (MapCells::GetWorldPosByPoint(cell) - place).XY().Length() < room;
        });
    }
    TileObjectRenderer& land = *MapLayers::Get().vegetationRenderer;
    for (; count > 0 && !emptyGrid.empty(); count--) {
        auto chosen = emptyGrid.begin() + Random::Shared().Int(0, int32_t(emptyGrid.size()));
        DecorateTerrain* decoration = decorateTerrainPool.GetInstance();
        decoration->node->SetPosition(MapCells::GetWorldPosByPoint(*chosen));
        for (auto* part : decoration->node->GetAllWithin<engine::Drawing>()) {
            if (!part->node->Get<SortingOrderTagImmune>()) part->SetOrder(land.GetSortingOrderValue(*chosen));
        }
        decoration->RandomInstance();
        emptyGrid.erase(chosen);
    }
}
