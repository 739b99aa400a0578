#include "game/devtools/ParticleExporter.h"

#include "engine/desktop/Device.h"
#include "tests/TestGame.h"

TEST(ParticleExporter, FilmsAnEffectWithItsTransparency)
{
    TestGame game;
    engine::ScratchFolder disk;
    // A half transparent square in the middle of the picture, for a fifth of a second.
    Templates::Read("fx square duration=0.2 rate=0 burst=1 speed=0 size=2 lifetime=9 color=#FF000080\n", "test");
    auto* exporter = Templates::Make("EffectStage", Scene::Root())->Get<ParticleExporter>();
    exporter->node->SetPosition({5000, 0});  // away from the island
    exporter->particle = Templates::Make("square", exporter->node);
    exporter->particle->SetName(disk.Path("square"));
    for (int frame = 0; frame < 8; frame++) game.driver->Step(1 / 25.0, 25);

    EXPECT_TRUE(exporter->IsFinished());
    EXPECT_FALSE(engine::Files::Exists(disk.Path("square/0006.png")));
    auto last = engine::Picture::Decode(engine::Files::Read(disk.Path("square/0005.png")).value_or(""));
    ASSERT_TRUE(last);
    EXPECT_EQ(last->Width() * 2, int(engine::Device::ScreenSize().x));
    engine::Pixel middle = last->At(last->Width() / 2, last->Height() / 2);
    EXPECT_NEAR(middle.a, 128, 2);
    EXPECT_GT(middle.r, 250) << "the picture is darker than the effect itself";
    EXPECT_EQ(middle.g, 0);
    EXPECT_EQ(last->At(5, 5).a, 0);
}
