#include "engine/motion/Moving.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace {

// Notes each event that it receives, with the game time in milliseconds.
class Listener : public Component {
public:
    void shoot() { Note("shoot"); }
    void Say(const std::string& word) { Note(word); }
    void Note(const std::string& what)
    {
        heard += what + "@" + std::to_string(std::lround(Time::GameTime() * 1000)) + " ";
    }
    std::string heard;
};
COMPONENT(Listener)
ACTIONS(Listener, shoot, Say)

struct Stage {
    Game game;
    Node* node = Scene::Root()->AddChild("dragon");
    Listener* listener = node->Add<Listener>();

    void Frames(int count, double seconds)
    {
        for (int i = 0; i < count; i++) {
            Time::BeginFrame(seconds);
            Moving::Step();
        }
    }
    Skeleton* Dragon()
    {
        SkeletonData::Add("dragon", R"(
part body 0 0
  part head 1 0
    part mouth 1 0
move idle 2
move attack 1 shoot=0.3 land=1
  key body x=0:0;1:10
  key head turn=0:0;1:90
)");
        auto* skeleton = node->Add<Skeleton>();
        skeleton->SetData("dragon");
        skeleton->happened.Add(listener, &Listener::Note);
        skeleton->completed.Add(listener, &Listener::Note);
        return skeleton;
    }
};

TEST(Moving, ASkeletonRaisesEachEventOnceAndInOrder)
{
    struct Row {
        std::string what, move;
        bool loop;
        float speed;
        int frames;
        double seconds;
        std::string heard;
    };
    const Row rows[] = {
        {"twice as fast", "attack", false, 2, 100, 0.01, "shoot@150 land@500 attack@500 "},
        {"in one long step", "attack", false, 2, 1, 5, "shoot@5000 land@5000 attack@5000 "},
        {"a move that the skeleton does not have", "dance", true, 1, 3, 0.01, "dance@10 "},
        {"in a loop", "attack", true, 1, 240, 0.01,
         "shoot@300 land@1000 attack@1000 shoot@1300 land@2000 attack@2000 shoot@2300 "},
    };
    for (const Row& row : rows) {
        Stage stage;
        Skeleton* skeleton = stage.Dragon();
        skeleton->speed = row.speed;
        skeleton->Set(0, row.move, row.loop);
        stage.Frames(row.frames, row.seconds);
        EXPECT_EQ(stage.listener->heard, row.heard) << row.what;
    }
}

TEST(Moving, TheHandlerOfAFinishedMoveCanSetTheNextOne)
{
    Stage stage;
    Skeleton* skeleton = stage.Dragon();
    skeleton->Set(0, "attack", false).completed.Add(stage.listener, [&] {
        stage.listener->Note("over");
        skeleton->Set(0, "idle", true);
    });
    stage.Frames(110, 0.01);
    EXPECT_EQ(stage.listener->heard, "shoot@300 land@1000 over@1000 ");
    EXPECT_EQ(skeleton->Track(0)->Name(), "idle");
    skeleton->Track(0)->SetTime(1.5f);
    stage.node->SetActive(false);
    stage.Frames(100, 0.01);
    EXPECT_EQ(skeleton->Track(0)->Time(), 1.5f);
}

TEST(Moving, MountedNodesFollowTheirPart)
{
    Stage stage;
    Skeleton* skeleton = stage.Dragon();
    Node* mouth = skeleton->Mount("mouth");
    EXPECT_EQ(mouth->Position(), Vec3(2, 0));
    skeleton->Set(0, "attack", false);
    stage.Frames(100, 0.01);
    EXPECT_LT((mouth->Position() - Vec3(11, 1)).Length(), 1e-4);
    skeleton->ClearTracks();
    skeleton->ResetPose();
    EXPECT_EQ(mouth->Position(), Vec3(2, 0));

    skeleton->Set(0, "attack", false);
    stage.Frames(50, 0.01);
    skeleton->Set(0, "idle", true);
    EXPECT_EQ(mouth->Position(), Vec3(2, 0)) << "the attack that was cut short still moves the dragon";
}

TEST(Moving, AFigureCanPassGraduallyToItsNextMove)
{
    Stage stage;
    Skeleton* skeleton = stage.Dragon();
    skeleton->blending = 0.2f;
    const Node* mouth = skeleton->Mount("mouth");
    skeleton->Set(0, "attack", false);
    stage.Frames(100, 0.01);
    skeleton->Set(0, "idle", true);
    EXPECT_LT((mouth->Position() - Vec3(11, 1)).Length(), 1e-4);
    stage.Frames(21, 0.01);
    EXPECT_EQ(mouth->Position(), Vec3(2, 0));

    skeleton->Set(0, "attack", false);
    stage.Frames(50, 0.01);
    skeleton->Set(0, "idle", true);
    stage.node->SetActive(false);
    stage.node->SetActive(true);
    EXPECT_EQ(mouth->Position(), Vec3(2, 0)) << "a figure that appears still shows what it did when it was hidden";
}

TEST(Moving, AnAnimatorKeepsTheTimeOfItsStates)
{
    struct Row {
        std::string what, states;
        std::function<void(Animator&)> start;
        std::string heard;
    };
    // Each case runs for one second, in frames of 10 ms.
    const Row rows[] = {
        {"by name", "idle:0,play:0.8!shoot@0.2", [](Animator& a) { a.Play("play"); }, "play@0 shoot@200 idle@800 "},
        {"by trigger", "idle:0,cut:0.3?play!Say=left@0.1!Say=right@0.2", [](Animator& a) { a.SetTrigger("play"); },
         "cut@0 left@100 right@200 idle@300 "},
        {"for as long as a bool is on", "idle:0,wait:0.4?busy", [](Animator& a) { a.SetBool("busy", true); },
         "wait@0 wait@400 wait@800 "},
        {"until the bool is off", "idle:0,wait:0.4?busy",
         [](Animator& a) {
             a.SetBool("busy", true);
             a.SetBool("busy", true);
             a.SetBool("busy", false);
         },
         "wait@0 idle@0 "},
    };
    for (const Row& row : rows) {
        Stage stage;
        Templates::Read("node sign class=Listener states=" + row.states, "test");
        Node* sign = Templates::Make("sign", Scene::Root());
        auto* animator = sign->Get<Animator>();
        stage.listener = sign->Get<Listener>();
        animator->entered.Add(stage.listener, &Listener::Note);
        row.start(*animator);
        stage.Frames(100, 0.01);
        EXPECT_EQ(stage.listener->heard, row.heard) << row.what;
    }
}

TEST(Moving, ParticlesLiveTheirTime)
{
    Stage stage;
    Templates::Read("fx smoke lifetime=0.5..1 duration=2 looping=0 rate=20 burst=5 speed=0:1;1:2 order=7", "test");
    auto* smoke = Templates::Make("smoke", Scene::Root(), Templates::Shown::No)->Get<Particles>();
    EXPECT_EQ(smoke->lifetime.kind, Amount::Kind::Between);
    EXPECT_EQ(smoke->lifetime.high, 1);
    EXPECT_EQ(smoke->speed.kind, Amount::Kind::Curve);
    EXPECT_EQ(smoke->Order(), 7);
    stage.Frames(10, 0.01);
    EXPECT_EQ(smoke->Count(), 0u);

    smoke->node->SetActive(true);
    stage.Frames(50, 0.01);
    EXPECT_EQ(smoke->Count(), 15u);
    stage.Frames(150, 0.01);
    EXPECT_FALSE(smoke->IsPlaying());
    EXPECT_GT(smoke->Count(), 0u);
    stage.Frames(100, 0.01);
    EXPECT_EQ(smoke->Count(), 0u);
    smoke->Play();
    stage.Frames(3, 0);  // game time stands still
    stage.Frames(1, 0.01);
    EXPECT_EQ(smoke->Count(), 5u);
    smoke->Clear();
    EXPECT_EQ(smoke->Count(), 0u);
}

TEST(Moving, ATrailHasNoGapsBehindAFastThing)
{
    Stage stage;
    Templates::Read("fx trail stays=true rate=100 speed=0", "test");
    auto* trail = Templates::Make("trail", Scene::Root())->Get<Particles>();
    stage.Frames(1, 0.1);
    trail->Clear();
    trail->node->SetPosition({50, 0});
    stage.Frames(1, 0.1);
    EXPECT_LT(trail->LocalBounds().x, -40) << "all particles of a frame lie in one place";
}

}  // namespace
