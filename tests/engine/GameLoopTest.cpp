/*
 * Checks, by stepping a TestGame through fixed spans of time, what ends together with a node's
 * activity, its pooled life or its scene: routines, handlers, tweens, references and the nodes
 * themselves. Two small components record in plain fields what reached them, and the tests read
 * these after the steps.
 */
#include "engine/GameLoop.h"

#include "engine/core/Event.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

class Sleeper : public Component {
public:
    void Created() override { Run(Wait()); }
    Routine Wait()
    {
        co_await Seconds(0.5);
        woke = true;
    }
    bool woke = false;
};

TEST(GameLoop, ARoutineWaitsOnlyWhileItsNodeIsShown)
{
    TestGame game;
    auto* shown = Scene::Root()->AddChild("shown")->Add<Sleeper>();
    auto* hidden = Scene::Root()->AddChild("hidden")->Add<Sleeper>();
    game.Step(0.3);
    hidden->node->SetActive(false);
    game.Step(0.2);
    EXPECT_TRUE(shown->woke);
    hidden->node->SetActive(true);
    game.Step(1);
    // Hiding ends the wait rather than pausing it: 0.3 s before and 1 s after would otherwise
    // exceed the 0.5 s.
    EXPECT_FALSE(hidden->woke);
}

class Pooled : public Component {
public:
    void OnTake() override
    {
        rang.Add(this, [this] { heard++; });
    }
    // Shared by all instances and tests, so handlers left on it would outlive the game that added
    // them.
    static inline Event<> rang;
    int heard = 0;
};

TEST(GameLoop, ANodeFromThePoolHasNoHandlersOrTweensOfItsLastLife)
{
    TestGame game;
    Node* node = Scene::Root()->AddChild("thing");
    auto* thing = node->Add<Pooled>();
    BeginLife(node);
    Ref<Pooled> old = thing;
    Tweens::To(node, Position.x, 10, 1);
    EndLife(node);
    BeginLife(node);
    // The reference belongs to the first life and turns empty, although the plain pointer still
    // reaches the same component.
    EXPECT_FALSE(old);
    Pooled::rang.Raise();
    // Two lives added a handler each; 2 here would mean that the first one survived.
    EXPECT_EQ(thing->heard, 1);
    game.Step(2);
    EXPECT_EQ(node->Position().x, 0);
    Pooled::rang.Clear();
}

TEST(GameLoop, TheNextSceneReplacesTheOldOneWhenTheFrameEnds)
{
    TestGame game;
    Templates::Read("node NextScene\n  node inside\n", "test");
    Node* stays = Scene::Persistent()->AddChild("stays");
    Ref<Node> goes = Scene::Root()->AddChild("goes");
    Scene::Load("NextScene");
    // Load leaves the old scene alone until the next step, so code running after it can still use
    // its nodes.
    EXPECT_TRUE(goes);
    game.Step(0.1);
    EXPECT_FALSE(goes);
    EXPECT_EQ(Scene::Persistent()->Find("stays"), stays);
    EXPECT_TRUE(game.Visible("NextScene/inside"));
}

}  // namespace
