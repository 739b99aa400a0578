#include "bench/Compare.h"
#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/desktop/SoftPainter.h"
#include "engine/GameLoop.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "game/boot/GameSetup.h"
#include "game/features/squads/SquadFight.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletBase.h"
#include "game/map/fights/BulletMgr.h"
#include "game/map/MapMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using namespace engine;

namespace {

// Records what a frame draws, so that the same can be drawn again without the scene.
struct Recorder : Painter {
    std::vector<std::function<void(Painter&)>> calls;

    void Replay(Painter& on) const
    {
        for (const auto& call : calls) call(on);
    }

    void Begin(const View& view, Texture* target, const Color& background) override
    {
        this->view = view;
        calls.push_back([=](Painter& on) { on.Begin(view, target, background); });
    }
    void End() override
    {
        calls.push_back([](Painter& on) { on.End(); });
    }
    void Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box, const Color& color,
                 Blend blend) override
    {
        calls.push_back([=](Painter& on) { on.Picture(texture, part, world, box, color, blend); });
    }
    void Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              const Affine& world, Blend blend) override
    {
        calls.push_back([texture, corners = std::vector(vertices.begin(), vertices.end()),
                         order = std::vector(indices.begin(), indices.end()), world,
                         blend](Painter& on) { on.Mesh(texture, corners, order, world, blend); });
    }
    void SetClip(std::optional<Rect> pixels) override
    {
        calls.push_back([=](Painter& on) { on.SetClip(pixels); });
    }
};

void MeasureDrawing()
{
    Recorder recorder;
    Camera::DrawAll(recorder);
    SoftPainter painter;
    auto draw = [&](const std::function<void()>& frame) {
        painter.BeginFrame();
        frame();
        painter.EndFrame();
    };
    bench::Compare(
        "drawing the full island", 1.25, [&] { draw([&] { Camera::DrawAll(painter); }); },
        [&] { draw([&] { recorder.Replay(painter); }); });
}

// A fight of five dragons against five, with all shots of an attack in the air.
void MeasureFight(Driver& driver)
{
    constexpr int32_t dragon = 50106;
    SquadFight fight({});
    std::vector<MapObject*> fighters;
    for (int32_t i = 0; i < 10; i++) {
        FightingCamp camp = i < 5 ? FightingCamp::PlayerCamp : FightingCamp::EnemyCamp;
        MapObject* one = MapMgr::AddMapObjectOnPosition(Point(i < 5 ? 8 : 26, 10 + i % 5 * 3), dragon);
        fight.Join(*one, camp);
        fight.Enter(*one);
        fighters.push_back(one);
    }
    fight.StartFighting();
    driver.Step(1);
    const MonsterAttributesData& row = *TableDataMgr::GetSingleMonsterAttributesData(dragon);
    const BulletInfoData& kind = *TableDataMgr::GetSingleBulletInfoData(row.bulletId);
    for (int32_t i = 0; i < 10; i++) {
        for (int32_t shot = 0; shot < row.bulletCount; shot++) {
            BulletMgr::GetOneBullet(kind)->SetBulletData(BulletData(*fighters[i], *fighters[(i + 5) % 10], kind));
        }
    }
    bench::Within("a fight of five against five for a frame", 2, [&] { driver.Step(1 / 30.0); });
    fight.Clear();
    for (MapObject* one : fighters) MapMgr::RecycleEntityMapObject(one);
}

void Measure()
{
    GameSetup::Prepare();
    GameLoop loop;
    Driver driver(loop);
    ScratchFolder folder;
    Files::SetFolders({folder.Path(), "", ""});
    Scene::Load("Main");
    driver.Step(0.1);
    MapMgr::LoadGameDataFromLocalCache();
    auto build = [&] {
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) driver.Step(1 / 30.0);
    };
    build();
    // Let all land live, which makes more objects active than any player has.
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Vegetation() && cell->Status() != MapGridState::UnlockAndCured)
            cell->SetStatus(MapGridState::UnlockAndCured);
    }
    bench::Within("the full island for a frame", 2, [&] { driver.Step(1 / 30.0); });
    MeasureDrawing();
    MeasureFight(driver);
    bench::Within("building the island", 1000, build);
}

const bench::Rows rows(Measure);

}  // namespace
