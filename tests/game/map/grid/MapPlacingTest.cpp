#include "engine/desktop/Screenshot.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/HitBox.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/tiles/DecorateTerrain.h"
#include "game/map/tiles/MapLayers.h"
#include "game/presentation/SkyEffect.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

std::vector<Point> CellsOf(const MapObject& object)
{
    std::vector<Point> cells;
    for (const MapGrid* cell : object.staticMapGridList) cells.push_back(cell->point);
    return cells;
}

int32_t OrderOf(const MapObject& object) { return object.EntityNode()->Get<engine::Drawing>()->Order(); }

}  // namespace

TEST(MapPlacing, KeepsCellsAndObjectsTogether)
{
    SmallMap game({"......", "......", "......", "......", "......"}, {{'b', 10102, 2}});
    MapObject& object = *MapMgr::AddMapObjectOnGrid({3, 1}, 10102);
    EXPECT_EQ(CellsOf(object), (std::vector<Point>{{3, 1}, {3, 2}, {4, 1}, {4, 2}}));
    for (Point cell : CellsOf(object)) EXPECT_EQ(game.At(cell.x, cell.y), &object);

    MapMgr::TakeOutMapObjectEntity(object);
    EXPECT_EQ(game.At(4, 2), nullptr);
    EXPECT_EQ(CellsOf(object).size(), 4u) << "the object that was taken out has forgotten its cells";
    MapMgr::SetMapObjectEntity({0, 0}, object);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"......", "......", "......", "??....", "b?...."}));
    EXPECT_EQ(object.node->Position(), engine::Vec3(0, 0, 0));

    engine::Ref<MapObject> ref = &object;
    MapMgr::RemoveMapObjectEntity(Point(1, 1));
    EXPECT_FALSE(ref);
    EXPECT_EQ(MapMgr::GetMapObjectEntityByID(10102), nullptr);
    EXPECT_EQ(MapMgr::GetEmptyPlotCount(), 30);
}

TEST(MapPlacing, NeverRemovesTheNextObjectOnTheSameCell)
{
    SmallMap game({"ab..."}, {{'a', 10101}, {'b', 10102}});
    MapObject &a = *game.At(0, 0), &b = *game.At(1, 0);
    MapMgr::TakeOutMapObjectEntity(a);
    MapMgr::MoveMapObject({0, 0}, b);
    MapMgr::RemoveMapObjectEntity(a);
    EXPECT_EQ(game.Land()[0], "b....");
}

TEST(MapPlacing, DrawsObjectsFurtherUpBehindTheOthers)
{
    SmallMap game({"a.", ".b"}, {{'a', 10101}, {'b', 10102}});
    MapObject &behind = *game.At(0, 1), &before = *game.At(1, 0);
    EXPECT_LT(OrderOf(behind), OrderOf(before));
    MapMgr::MoveMapObject({1, 1}, before);
    EXPECT_GT(OrderOf(behind), OrderOf(before));
    MapLayers::Get().entityRenderer->ReOrder({-1, -1}, behind.node);
    EXPECT_GT(OrderOf(behind), 0);
}

TEST(MapPlacing, RefusesUnknownCellsAndObjects)
{
    SmallMap game({".."});
    EXPECT_EQ(MapMgr::AddMapObjectOnGrid({5, 5}, 10101), nullptr);
    EXPECT_EQ(MapMgr::AddMapObjectOnGrid({0, 0}, 999), nullptr);
    EXPECT_TRUE(TestLog::Contains("需要制作预设以及simpleTile999"));
    EXPECT_EQ(game.Cell(0, 0).entityId, 0);
}

TEST(MapGrid, ADeadCellGreysItsObjectAndStopsTouches)
{
    SmallMap game({"da"}, {{'a', 10101}});
    MapObject& object = *game.At(1, 0);
    auto* picture = object.EntityNode()->Get<engine::Drawing>();
    auto* touch = object.node->GetWithin<engine::HitBox>();

    game.Cell(1, 0).deadLandData = game.Cell(0, 0).deadLandData;
    game.Cell(1, 0).SetStatus(MapGridState::UnlockButDead);
    EXPECT_FLOAT_EQ(picture->Number("_Saturation", 1), 0.2f);
    EXPECT_FALSE(touch->IsActive());
    EXPECT_FALSE(object.IsPurified());

    std::vector<MapGridState> heard;
    game.Cell(1, 0).Event_GameRuningMapGridStatusChanged = [&](MapGrid&, MapGridState last, MapGridState next) {
        heard = {last, next};
    };
    game.Cell(1, 0).SetCurPurificationValue(9);
    EXPECT_TRUE(heard.empty());
    game.Cell(1, 0).SetCurPurificationValue(10);
    EXPECT_EQ(heard, (std::vector{MapGridState::UnlockButDead, MapGridState::UnlockAndCured}));
    EXPECT_EQ(game.Cell(1, 0).deadLandData, nullptr);
    EXPECT_FLOAT_EQ(picture->Number("_Saturation", 1), 1);
    EXPECT_TRUE(touch->IsActive());

    game.Cell(1, 0).SetStatus(MapGridState::Locked);
    EXPECT_FALSE(object.node->IsActive());
}

TEST(Coast, FadesFromLivingToDeadLand)
{
    SmallMap game({"...ddd"});
    Scene::Root()->GetWithin<SkyEffect>()->node->SetActive(false);  // drifting clouds would change the picture
    for (auto* stones : Scene::Root()->GetAllWithin<DecorateTerrain>()) stones->HideAll();
    const engine::Picture picture = engine::Screenshot::Take();
    const Vec2 first = OnScreen({0, 0}), step = OnScreen({1, 0}) - first;
    // The red value of the rock above the sea, at this distance in cells from the middle of the first cell.
    auto red = [&](float cells) {
        Vec2 at = first + step * cells - Vec2{0, step.y * 1.95f};
        return picture.At(int(at.x), picture.Height() - int(at.y)).r;
    };
    const int living = red(1.4f), dead = red(4.4f);
    EXPECT_GT(living, dead + 15);
    EXPECT_NEAR(red(3.05f), living, 4);
    EXPECT_NEAR(red(3.35f), (living + dead) / 2, 4);
    EXPECT_NEAR(red(3.8f), dead, 4);
}
