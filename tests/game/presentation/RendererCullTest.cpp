#include "game/presentation/RendererCull.h"

#include "engine/desktop/Screenshot.h"
#include "engine/scene/Drawing.h"
#include "tests/TestGame.h"

namespace {

struct Decorations : testing::Test {
    TestGame game;
    Node* stage = nullptr;
    RendererCull* cull = nullptr;

    // Ten stones in a row, ten units apart, and a camera that sees the first.
    Decorations()
    {
        std::string lines =
            "node stage\n"
            "  node eye class=Camera,RendererCull capacity=4 size=5\n"
            "  node stones class=RendererCullCollector\n";
        for (int i = 0; i < 10; i++) lines += Format("    spr stone{0} {1} 0 2 2 sprite=glow\n", i, 20 * i);
        Templates::Read(lines, "test");
        stage = Templates::Make("stage", Scene::Root());
        cull = stage->GetWithin<RendererCull>();
        game.Step(0.1);
    }
    std::string Shown() const
    {
        std::string all;
        for (const Node* stone : stage->Find("stones")->Children()) all += stone->IsActive() ? 'o' : '.';
        return all;
    }
    void Look(float x, float size = 5)
    {
        cull->node->SetPosition({x, 0});
        cull->node->Get<Camera>()->size = size;
        engine::Screenshot::Take();
    }
};

TEST_F(Decorations, AreSwitchedByTheCameraAlone)
{
    EXPECT_EQ(Shown(), "oooooooooo") << "as they were, until it moves";
    Look(0.01f);
    EXPECT_EQ(Shown(), "oooooooooo") << "too little to notice";
    Look(1);
    EXPECT_EQ(Shown(), "o.........");
    stage->Find("stones/stone5")->SetPosition({1, 0});
    engine::Screenshot::Take();
    EXPECT_EQ(Shown(), "o.........") << "it comes into view, but nobody looks";
    Look(60);
    EXPECT_EQ(Shown(), "...o......");
    Look(60, 30);
    EXPECT_TRUE(stage->Find("stones/stone4")->IsActive());
}

TEST_F(Decorations, TakePlacesThatOthersHaveLeft)
{
    EXPECT_EQ(cull->capacity, 16);
    for (int round = 0; round < 10; round++) {
        Node* leaf = Templates::Make("SkyCloud", stage);
        RendererCull::RegisterRenderer(leaf->Get<engine::Drawing>());
        Look(float(round));
        leaf->Destroy();
        Look(float(-round));
    }
    EXPECT_EQ(cull->capacity, 16);
}

}  // namespace
