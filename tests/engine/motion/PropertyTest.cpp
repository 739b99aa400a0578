#include "engine/motion/Property.h"

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

using namespace engine;

namespace {

struct PropertyTest : testing::Test {
    Game game;
    Node* parent = Scene::Root()->AddChild("parent");
    Node* node = parent->AddChild("node");

    void Pass(double seconds)
    {
        Time::BeginFrame(seconds);
        Tweens::Step();
    }
    static void ExpectNear(Vec3 found, Vec3 expected, const std::string& what)
    {
        EXPECT_LT((found - expected).Length(), 1e-3) << what << ": " << found.x << " " << found.y << " " << found.z;
    }
};

TEST_F(PropertyTest, CanBeTweenedOnAllAxesOrOnOne)
{
    struct Row {
        std::string what;
        std::function<Tween(Node*)> tween;
        std::function<Vec3(Node*)> read;
        Vec3 middle, end;
    };
    auto position = [](Node* n) { return n->Position(); };
    auto scale = [](Node* n) { return n->Scale(); };
    auto anchored = [](Node* n) { return Vec3(n->area->Anchored()); };
    auto size = [](Node* n) { return Vec3(n->area->Size()); };
    const Row rows[] = {
        {"in its parent",
         [](Node* n) { return Tweens::To(n, Position, {3, 4, 5}, 1); },
         position,
         {2, 3, 4},
         {3, 4, 5}},
        {"in the world",
         [](Node* n) { return Tweens::To(n, WorldPosition, {13, 4, 5}, 1); },
         position,
         {2, 3, 4},
         {3, 4, 5}},
        {"one axis", [](Node* n) { return Tweens::To(n, WorldPosition.y, 4, 1); }, position, {1, 3, 3}, {1, 4, 3}},
        {"scale", [](Node* n) { return Tweens::To(n, Scale, {2, 3, 1}, 1); }, scale, {1.5f, 2, 1}, {2, 3, 1}},
        {"even scale", [](Node* n) { return Tweens::To(n, Scale, 3, 1); }, scale, {2, 2, 2}, {3, 3, 3}},
        {"wide scale", [](Node* n) { return Tweens::To(n, Scale.x, 0, 1); }, scale, {0.5f, 1, 1}, {0, 1, 1}},
        {"anchored", [](Node* n) { return Tweens::To(n, Anchored, {20, 40}, 1); }, anchored, {10, 20}, {20, 40}},
        {"anchored height", [](Node* n) { return Tweens::To(n, Anchored.y, 40, 1); }, anchored, {0, 20}, {0, 40}},
        {"size", [](Node* n) { return Tweens::To(n, Size.x, 50, 1); }, size, {75, 100}, {50, 100}},
    };
    parent->SetPosition({10, 0});
    for (const Row& row : rows) {
        Node* one = parent->AddChild(row.what);
        one->SetPosition({1, 2, 3});
        if (row.what.starts_with("anchored") || row.what == "size") one->MakeArea().SetAnchored({0, 0});
        row.tween(one).Ease(Ease::Linear);
        Pass(0.5);
        ExpectNear(row.read(one), row.middle, row.what);
        EXPECT_TRUE(Tweens::IsTweening(one));
        Pass(0.5);
        ExpectNear(row.read(one), row.end, row.what);
    }
}

TEST_F(PropertyTest, PicturesAndGroupsFadeAndFill)
{
    auto* image = node->Add<Image>();
    auto* group = parent->Add<Group>();
    node->MakeArea();
    Tweens::To(image, Alpha, 0, 1).Ease(Ease::Linear);
    Tweens::To(image, Fill, 0.5f, 1).Ease(Ease::Linear);
    Tweens::To(group, Alpha, 0.2f, 1).From(0.6f).Ease(Ease::Linear);
    EXPECT_FALSE(Tweens::IsTweening(node));
    Pass(0.5);
    EXPECT_NEAR(image->GetColor().a, 0.5f, 1e-5);
    EXPECT_NEAR(image->amount, 0.75f, 1e-5);
    EXPECT_NEAR(group->alpha, 0.4f, 1e-5);
    Tweens::Kill(image);
    Tweens::To(image, Tint, {0, 0, 0, 1}, 1);
    Pass(1);
    EXPECT_EQ(image->GetColor(), Color(0, 0, 0, 1));
}

TEST_F(PropertyTest, ATextIsTypedLetterByLetterWithoutItsTags)
{
    auto* label = node->Add<Label>();
    Tween typing = Tweens::Type(label, "<color=red>ab</color>龙<sprite name=icon_coin>", 1).Ease(Ease::Linear);
    Pass(0.5);
    EXPECT_EQ(label->shownLetters, 2);
    typing.Kill();
    label->SetText("something else");
    EXPECT_EQ(label->shownLetters, INT32_MAX);
}

TEST_F(PropertyTest, OneAxisLeavesTheOthersToOtherTweens)
{
    Tweens::To(node, Position.x, 10, 1);
    Tweens::To(node, Position.y, 20, 1);
    Pass(0.5);
    Pass(0.5);
    EXPECT_EQ(node->Position(), Vec3(10, 20, 0));
}

TEST_F(PropertyTest, ATurnTakesTheShortestWayOrGoesInFullOrIsAdded)
{
    struct Row {
        RotationMode mode;
        float end, middle, last;
    };
    // Each turn begins at 300 degrees.
    const Row rows[] = {
        {Rotation, 20, 340, 20},
        {RotationMode::Full, 660, 300, 300},
        {RotationMode::Added, -240, 180, 60},
        {RotationMode::Added, 720, 300, 300},
    };
    for (const Row& row : rows) {
        node->SetAngles({0, 0, 300});
        Tweens::To(node, row.mode, row.end, 1).Ease(Ease::Linear);
        Pass(0.5);
        EXPECT_NEAR(node->Angles().z, row.middle, 0.01) << row.end;
        Pass(0.5);
        EXPECT_NEAR(node->Angles().z, row.last, 0.01) << row.end;
    }
}

TEST_F(PropertyTest, AShakeEndsWhereItBegan)
{
    node->SetPosition({5, 5});
    Tweens::Shake(node, 0.3f, {.strength = {0.1f, 0.1f}, .vibrato = 20, .randomness = 0});
    float farthest = 0;
    for (int i = 0; i < 30; i++) {
        Pass(0.01);
        const Vec3 away = node->Position() - Vec3(5, 5);
        farthest = std::max(farthest, away.Length());
        EXPECT_NEAR(away.x, away.y, 1e-5);
    }
    EXPECT_NEAR(farthest, 0.14f, 0.02f);
    EXPECT_EQ(node->Position(), Vec3(5, 5));
}

TEST_F(PropertyTest, APathPassesAllPointsAtEvenSpeed)
{
    Tweens::Path(node, Position, {{0, 0}, {0, 1.5f}, {2, 0}}, 1).Ease(Ease::Linear);
    float highest = 0;
    std::vector<float> steps;
    for (int i = 0; i < 100; i++) {
        const Vec3 before = node->Position();
        Pass(0.01);
        steps.push_back((node->Position() - before).Length());
        highest = std::max(highest, node->Position().y);
    }
    EXPECT_NEAR(highest, 1.5f, 0.05f);
    EXPECT_EQ(node->Position(), Vec3(2, 0));
    EXPECT_LT(*std::max_element(steps.begin(), steps.end()), 1.1f * *std::min_element(steps.begin(), steps.end()));
}

}  // namespace
