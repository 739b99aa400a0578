#include "game/devtools/editor/TerrainEditorUICtrl.h"

#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "engine/input/Input.h"
#include "engine/scene/MeshView.h"
#include "game/boot/GameSetup.h"
#include "game/core/GlobalVariable.h"
#include "game/core/ResMgr.h"
#include "game/devtools/editor/TerrainEditorMap.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/records/DrawnMap.h"
#include "game/map/tiles/TileMap.h"
#include "game/map/tiles/TileObjectRenderer.h"
#include "game/tables/L10NMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using engine::Files;

namespace {

const std::string isle =
    "# An isle.\n"
    "ground\n  ~ 2 2\n  2 2 2\n  2 2 ~\n\n"
    "dead\n  ~ . 1\n  . . .\n  . . ~\n\n"
    "key A 101\nlocks\n  ~ A A\n  . . .\n  . . ~\n\n"
    "key f 201  # flowers\nthings\n  ~  .  .\n  f1 .  f2\n  .  .  ~\n";

// The editor in its own scene, with a folder of maps that holds the isle.
struct Editor {
    Editor()
    {
        EXPECT_TRUE(Files::Write(maps.Path("isle.txt"), isle));
        GameSetup::Prepare();
        ResMgr::Init();
        L10NMgr::Init();
        TerrainEditorUICtrl::SetMapToOpen(maps.Path(), "isle");
        Scene::Load("TerrainEditor");
        driver.Step(1.5);
    }

    Vec2 PlaceOf(int32_t x, int32_t y) const
    {
        Vec2 middle(float(x) + 0.5f, float(y) + 0.5f);
        return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(
            Map().vegetationMap->Coordinate2WorldPosition(middle));
    }
    void Click(int32_t x, int32_t y, int button = 1)
    {
        using engine::Input, engine::InputEvent;
        Input::Handle({.kind = InputEvent::Kind::PointerDown, .button = button, .place = PlaceOf(x, y)});
        driver.Step(0.1);
        Input::Handle({.kind = InputEvent::Kind::PointerUp, .button = button, .place = PlaceOf(x, y)});
        driver.Step(0.1);
    }
    void Choose(const std::string& field, const std::string& option)
    {
        driver.Tap(field);
        driver.Step(0.1);
        driver.Tap(field + "/List/" + option);
        driver.Step(0.1);
    }
    std::string Saved()
    {
        driver.Tap("saveButton");
        driver.Step(0.1);
        return Files::ReadText(maps.Path("isle.txt")).value_or("");
    }
    TerrainEditorMap& Map() const { return *Scene::Find<TerrainEditorMap>(); }

    engine::GameLoop loop;
    engine::Driver driver{loop};
    engine::ScratchFolder maps;
};

std::string With(std::string text, std::string_view old, std::string_view now)
{
    size_t at = text.find(old);
    EXPECT_NE(at, text.npos) << old;
    return at == text.npos ? text : text.replace(at, old.size(), now);
}

}  // namespace

TEST(TerrainEditor, WritesEveryMapAsItWas)
{
    int seen = 0;
    for (const std::string& name : Files::List(SOURCE_FOLDER "/assets/maps", "*.txt")) {
        std::string text = Files::ReadText(SOURCE_FOLDER "/assets/maps/" + name).value();
        DrawnMap picture(name, text);
        MapDataCache map = picture.Map(), other = map;
        EXPECT_GT(map.width, 0) << name;
        // Changes the levels of all dead land and then changes them back, so that the editor writes these lines anew.
        for (MapGridGameData& cell : other.playerDataList) {
            if (cell.purificationLevel) cell.purificationLevel = cell.purificationLevel % 8 + 1;
        }
        picture.Draw(other);
        picture.Draw(map);
        EXPECT_EQ(picture.Text(), text) << name;
        seen++;
    }
    EXPECT_GT(seen, 50);
}

TEST(TerrainEditor, MapsReadBackAsTheyWereDrawn)
{
    DrawnMap picture("isle", isle);
    MapDataCache map = picture.Map();
    MapDataCache larger{4, 5, {}, {}};
    for (int32_t x = 0; x < 4; x++) {
        for (int32_t y = 0; y < 5; y++) {
            MapGridGameData cell = x < 3 && y < 3 ? map.playerDataList[size_t(x * 3 + y)] : MapGridGameData{x, y};
            if (x == 2 && y == 3) cell.hasTerrain = 2;  // a bridge
            if (x == 3) cell = {x, y, 1, 11, 0, y == 4 ? 70022 : 20310 + y, 12, 501 + y};
            larger.playerDataList.push_back(cell);
        }
    }
    picture.Draw(larger);
    EXPECT_EQ(DrawnMap("isle", picture.Text()).Map().playerDataList, larger.playerDataList) << picture.Text();
    picture.Draw(map);
    EXPECT_EQ(DrawnMap("isle", picture.Text()).Map().playerDataList, map.playerDataList) << picture.Text();
}

TEST(TerrainEditor, PaintsErasesUndoesAndSaves)
{
    Editor editor;
    EXPECT_EQ(editor.Saved(), isle);
    editor.driver.Tap("isEditorToggle");

    editor.Click(1, 1);  // dead land of the first level
    std::string dead = With(isle, "~ . 1\n  . . .", "~ . 1\n  . 1 .");
    EXPECT_EQ(editor.Saved(), dead);
    editor.Click(1, 1, 2);
    EXPECT_EQ(editor.Saved(), isle);
    editor.driver.Tap("undoButton");
    EXPECT_EQ(editor.Saved(), dead);
    editor.driver.Tap("undoButton");
    editor.driver.Tap("undoButton");  // nothing is left to undo
    EXPECT_EQ(editor.Saved(), isle);
    editor.driver.Tap("redoButton");
    EXPECT_EQ(editor.Saved(), dead);
    editor.driver.Tap("undoButton");

    editor.driver.Step(1.5);  // until the tip about the saved map is gone
    editor.Click(0, 2);       // this cell has no land
    EXPECT_EQ(editor.driver.Text("tipText"), "空位置不可以放置遮罩");
    EXPECT_EQ(editor.Saved(), isle);
}

TEST(TerrainEditor, ReplacesWhatOthersHaveWrittenOnlyAfterAWarning)
{
    Editor editor;
    const std::string other = With(isle, "f1 .  f2", "f1 .  f5");
    EXPECT_TRUE(Files::Write(editor.maps.Path("isle.txt"), other));
    EXPECT_EQ(editor.Saved(), other);
    EXPECT_EQ(editor.Saved(), isle);
}

TEST(TerrainEditor, OnlyADragDrawsABox)
{
    Editor editor;
    editor.driver.Tap("isEditorToggle");
    editor.Choose("brushStyleDropDown", "拉涂");
    editor.Click(1, 1);
    EXPECT_EQ(editor.Saved(), isle);
    editor.driver.Drag(editor.PlaceOf(0, 0), editor.PlaceOf(2, 2), 0.05);
    EXPECT_EQ(editor.Saved(), With(isle, "~ . 1\n  . . .\n  . . ~\n\nkey", "~ 1 1\n  1 1 1\n  1 1 ~\n\nkey"));
}

TEST(TerrainEditor, AsksBeforeUnsavedWorkIsLost)
{
    Editor editor;
    editor.driver.Tap("isEditorToggle");
    editor.Click(1, 1);
    editor.Click(1, 0);
    editor.driver.Tap("exitButton");
    editor.driver.Tap("undoButton");
    editor.driver.Tap("exitButton");
    EXPECT_TRUE(editor.driver.Visible("exitButton"))
        << "the editor closed without asking again, though the work had changed since";
    editor.driver.Tap("exitButton");
    EXPECT_FALSE(editor.driver.Visible("exitButton"));
}

TEST(TerrainEditor, FillsStopAtTheShoreAndObjectsNeedFreeCells)
{
    Editor editor;
    editor.driver.Tap("isEditorToggle");
    editor.driver.Press(engine::Key::F);
    editor.Click(1, 1);
    EXPECT_EQ(editor.Saved(), With(isle, "~ . 1\n  . . .\n  . . ~\n\nkey", "~ 1 1\n  1 1 1\n  1 1 ~\n\nkey"));
    editor.driver.Tap("undoButton");

    editor.driver.Press(engine::Key::P);
    editor.Click(1, 1);
    editor.driver.Press(engine::Key::F);  // the fill has to see what the pencil has just drawn
    editor.Click(0, 0);
    EXPECT_EQ(editor.Saved(), With(isle, "~ . 1\n  . . .\n  . . ~\n\nkey", "~ . 1\n  1 1 .\n  1 1 ~\n\nkey"));
    editor.driver.Tap("undoButton");
    editor.driver.Tap("undoButton");

    editor.driver.Press(engine::Key::P);
    editor.Choose("layoutSelectDropDown", "物件");
    editor.driver.Tap("searchInputField");
    editor.driver.Type("20103");
    editor.driver.Press(engine::Key::Enter);
    editor.driver.Step(0.1);
    editor.driver.Tap("objectContent/row_0/button");
    editor.Click(0, 1);
    EXPECT_EQ(editor.driver.Text("window/tipText"), "必须先移除物件 才可以继续放置物件");
    editor.Click(1, 1);
    editor.Click(2, 1, 2);
    EXPECT_EQ(editor.Saved(), With(isle, "f1 .  f2", "f1 f3 ."));
}

TEST(TerrainEditor, MovesACellWithAllThatIsOnIt)
{
    Editor editor;
    editor.driver.Tap("isCopyToggle");
    editor.Click(2, 1);
    editor.Click(2, 0);
    std::string moved = With(isle, "2 2 2\n  2 2 ~", "2 2 ~\n  2 2 2");
    moved = With(moved, ". . .\n  . . ~\n\nkey A", ". . ~\n  . . .\n\nkey A");
    moved = With(moved, ". . .\n  . . ~\n\nkey f", ". . ~\n  . . .\n\nkey f");
    EXPECT_EQ(editor.Saved(), With(moved, "f1 .  f2\n  .  .  ~", "f1 .  ~\n  .  .  f2"));
}

TEST(TerrainEditor, CarriesATempleOnlyToFreeCells)
{
    Editor editor;
    constexpr int32_t temple = 20118;  // covers two cells by two
    TerrainEditorMap& map = editor.Map();
    map.Resize(5, 5);
    map.Put({3, 3, 1, 2, 0, temple});
    editor.driver.Tap("isCopyToggle");
    editor.Click(3, 3);
    editor.Click(2, 0);
    EXPECT_EQ(map.At({2, 0})->entityId, 0) << "the temple stands on the flowers";
    editor.Click(3, 2);  // covers its former cell
    EXPECT_EQ(map.At({3, 2})->entityId, temple);
}

TEST(TerrainEditor, ShowsWhatChangedWhileALayerWasHidden)
{
    Editor editor;
    TerrainEditorMap& map = editor.Map();
    auto isShown = [&](Point cell) {
        return map.objectMap->node->Get<TileObjectRenderer>()->GetTileObject(cell) != nullptr;
    };
    ASSERT_TRUE(isShown({2, 1}) && !isShown({1, 1}));

    map.ShowLayer(*map.objectMap, false);
    MapGridGameData there = *map.At({2, 1}), here = *map.At({1, 1});
    std::swap(there.entityId, here.entityId);
    map.Put(there);
    map.Put(here);
    map.ShowLayer(*map.objectMap, true);
    EXPECT_TRUE(isShown({1, 1}) && !isShown({2, 1}));

    map.ShowLayer(*map.objectMap, false);
    map.Resize(6, 7);
    MapGridGameData far{5, 6, 1, 0, 0, here.entityId};
    map.Put(far);
    map.ShowLayer(*map.objectMap, true);
    EXPECT_TRUE(isShown({5, 6}) && isShown({1, 1}));
}

TEST(TerrainEditor, MarksTheLevelOfDeadLand)
{
    Editor editor;
    TerrainEditorMap& map = editor.Map();
    const auto& marks = *map.purificationMap->node->GetWithin<engine::MeshView>();
    const Vec2 off = marks.WorldBounds().Middle() - map.vegetationMap->Coordinate2WorldPosition(Vec2(2.5f, 2.5f)).XY();
    EXPECT_LT(off.Length(), 0.1f) << "the mark is not on the isle's only dead cell";

    const auto levels = int32_t(TableDataMgr::GetAllDeadLandDatas().size());
    map.Resize(levels, 4);
    map.BatchChanges([&] {
        for (int32_t level = 1; level <= levels; level++) map.Put({level - 1, 3, 1, 2, 0, 0, level});
    });
    EXPECT_EQ(marks.vertices.size(), size_t(levels + 1) * 4) << "not every level has a mark";
}

TEST(TerrainEditor, LogsTheFaultsOfAMap)
{
    TestGame game;
    constexpr int32_t temple = 20118;  // covers two cells by two
    MapDataCache map{4, 4, {{0, 0, 1, 2, 0, temple}, {1, 1, 1, 1, 0, temple}, {3, 2, 1, 2, 0, temple}}, {}};
    TerrainEditorMap::LogFaults(map);
    EXPECT_TRUE(TestLog::Contains("有草皮的值不太对x:1 y:1 = 1"));
    EXPECT_TRUE(TestLog::Contains("有重复的物品添加,排查下表的正确性：X:1 Y:1的20118"));
    EXPECT_TRUE(TestLog::Contains("放在了地图边沿导致了地图越界X:3 Y:2 的20118"));
    EXPECT_FALSE(TestLog::Contains("X:0 Y:0"));
}

TEST(TerrainEditor, NoMapHasOverlappingObjects)
{
    TestGame game;
    for (const std::string& name : Files::List(SOURCE_FOLDER "/assets/maps", "*.txt")) {
        bool isFestival = name.starts_with("Map_Festival");
        GlobalVariable::SetGameState(isFestival ? GameState::EventTemplate : GameState::LevelModel);
        size_t before = TestLog::Lines().size();
        std::string text = Files::ReadText(SOURCE_FOLDER "/assets/maps/" + name).value();
        TerrainEditorMap::LogFaults(DrawnMap(name, text).Map());
        for (size_t i = before; i < TestLog::Lines().size(); i++)
            ADD_FAILURE() << name << ": " << TestLog::Lines()[i].text;
    }
}
