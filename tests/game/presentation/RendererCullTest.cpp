#include "game/presentation/RendererCull.h"

#include "tests/TestGame.h"

TEST(RendererCull, SwitchesOffOnlyWhatIsOutOfView)
{
    TestGame game;
    std::string lines =
        "node stage\n"
        "  node eye class=Camera,RendererCull size=5\n"
        "  node stones class=RendererCullCollector\n";
    for (int i = 0; i < 10; i++) lines += Format("    spr stone{0} {1} 0 2 2 sprite=glow\n", i, 20 * i);
    Templates::Read(lines, "test");
    const Node* stage = Templates::Make("stage", Scene::Root());
    auto* eye = stage->GetWithin<Camera>();
    for (float x = 0; x < 180; x += 3) {
        eye->node->SetPosition({x, 0});
        eye->size = x < 90 ? 5 : 3;
        game.Step(0.03);
        int64_t on = 0;
        for (const Node* stone : stage->Find("stones")->Children()) {
            on += stone->IsActive();
            if (eye->Sees(stone->Get<SpriteView>()->WorldBounds())) EXPECT_TRUE(stone->IsActive()) << stone->Name();
        }
        EXPECT_LE(on, 3);
    }
}
