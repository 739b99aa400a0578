#include "engine/core/Random.h"
#include "engine/motion/CircularMotion.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"
#include "engine/scene/Template.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

// Tests the components by which a template lets its nodes move or blink by themselves.
struct TemplateMotions : testing::Test {
    TestGame game;
    Node* Make(const char* lines)
    {
        Templates::Read(lines, "test");
        return Templates::Make("moving", Scene::Root());
    }
};

TEST_F(TemplateMotions, ASignBlinksWithAllItsPicturesWhileItIsShown)
{
    Node* sign = Make(
        "spr moving class=UITweenAlpha start=0.2 end=0.8\n"
        "  spr hidden off\n"
        "  txt words 0 0 10 10\n");
    auto alphaOf = [](const Node* node) { return node->Get<Drawing>()->GetColor().a; };
    EXPECT_FLOAT_EQ(alphaOf(sign), 0.2f);
    game.Step(1);
    EXPECT_NEAR(alphaOf(sign), 0.8f, 0.001);
    EXPECT_NEAR(alphaOf(sign->Find("hidden")), 0.8f, 0.001);
    EXPECT_EQ(alphaOf(sign->Find("words")), 1);
    game.Step(0.5);
    EXPECT_NEAR(alphaOf(sign), 0.5f, 0.001);
    sign->SetActive(false);
    game.Step(0.2);
    EXPECT_NEAR(alphaOf(sign), 0.5f, 0.001) << "the sign went on blinking while it was hidden";
    sign->SetActive(true);
    EXPECT_FLOAT_EQ(alphaOf(sign), 0.2f) << "the sign did not begin anew when it was shown again";
}

TEST_F(TemplateMotions, AnArrowMovesAfterARandomDelay)
{
    Random::Shared().Queue({0.5});
    Node* arrow = Make(
        "node moving class=UITweenPosition start=3,0,0 end=5,0,0 isLocal=true duration=2 ease=InQuad randomDelay=true "
        "randomDelayRange=0,1 loopType=Restart\n");
    game.Step(0.4);
    EXPECT_EQ(arrow->Position().x, 3);
    game.Step(1.1);
    EXPECT_NEAR(arrow->Position().x, 3.5f, 0.01);
    game.Step(1.2);
    EXPECT_LT(arrow->Position().x, 3.1f) << "the arrow did not begin again from its start";
}

TEST_F(TemplateMotions, ABirdCirclesAroundItsCentre)
{
    Node* flight = Make(
        "node moving 10 20 class=CircularMotion radius=2 speed=90\n"
        "  node center\n"
        "  spr target\n");
    flight->Find("center")->SetScale({1, 0.5f, 1});
    auto* motion = flight->Get<CircularMotion>();
    auto isAt = [&](float x, float y) { return (motion->target->WorldPosition().XY() - Vec2(x, y)).Length() < 0.01f; };
    game.Step(1);
    EXPECT_TRUE(isAt(10, 21)) << "the circle is not half as high as wide";
    motion->localOrWorld = false;
    motion->UpdatePosition(450);
    EXPECT_TRUE(isAt(10, 22));
    EXPECT_EQ(motion->angle, 450);
}

TEST_F(TemplateMotions, CopiesOfASkeletonAreOutOfStep)
{
    Node* cloud = Make("skel moving class=SkeletonRandomTrackTime data=cover play=idle\n");
    Random::Shared().Queue({0.5});
    game.Step(1 / 30.0);
    EXPECT_NEAR(cloud->Get<Skeleton>()->Track(0)->Time(), 1, 0.04);
}

}  // namespace
