#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"

#include "engine/core/Game.h"
#include "engine/scene/Area.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

using namespace engine;

// Outside the unnamed namespace, because templates find the class of a field by its plain name.
struct Twin : Component {
    Twin* FIELD(left);
    Twin* FIELD(right);
};
COMPONENT(Twin)

namespace {

std::string calls;

class Witness : public Component {
public:
    void Created() override { calls += "C" + node->Name() + " "; }
    void FirstEnabled() override { calls += "F" + node->Name() + " "; }
    void Enabled() override { calls += "E" + node->Name() + " "; }
    void Started() override { calls += "S" + node->Name() + " "; }
    void Update() override { calls += "U" + node->Name() + " "; }
    void Disabled() override
    {
        calls += "D" + node->Name() + " ";
        if (destroysFriend) friendOf->node->Destroy();
    }
    void Destroyed() override { calls += "X" + node->Name() + " "; }

    Witness* FIELD(friendOf);
    std::vector<Witness*> FIELD(slots);
    int32_t FIELD(number) = 0;
    bool destroysFriend = false;
};
COMPONENT(Witness)

struct Listener {
    virtual ~Listener() = default;
    int heard = 1;
};

// Its fields are behind another base, and it makes another component itself.
struct Guide : Listener, Witness {
    std::unique_ptr<Component> helper = engine::MakeComponent<Twin>();
    std::string FIELD(words) = "Hello";
    float FIELD(number) = 0.5f;
};
COMPONENT(Guide)

class Scenes : public testing::Test {
protected:
    void SetUp() override { calls.clear(); }

    std::string Frame()
    {
        calls.clear();
        Scene::StartPending();
        Scene::Update();
        Scene::StartPending();
        Scene::EndFrame();
        return calls;
    }

    Game game;
};

TEST_F(Scenes, AWholeTemplateIsCreatedBeforeAnythingElseIsCalled)
{
    Templates::Read(
        "node a class=Witness\n"
        "  node b class=Witness\n"
        "  node c off class=Witness\n",
        "test");
    Node* a = Templates::Make("a", Scene::Root());
    EXPECT_EQ(calls, "Cb Cc Ca Fa Ea Fb Eb ");
    EXPECT_EQ(Frame(), "Sa Sb Ua Ub ");
    calls.clear();
    a->Find("c")->SetActive(true);
    EXPECT_EQ(calls, "Fc Ec ");
    EXPECT_EQ(Frame(), "Sc Ua Ub Uc ");
    calls.clear();
    a->SetActive(false);
    a->SetActive(true);
    EXPECT_EQ(calls, "Da Db Dc Ea Eb Ec ");
}

TEST_F(Scenes, DestroyActsAtOnceButLeavesTheLastPlaceReadable)
{
    Node* parent = Scene::Root()->AddChild("p");
    parent->SetPosition({3, 4});
    Node* node = parent->AddChild("n");
    node->SetPosition({1, 1});
    Ref<Witness> witness = node->Add<Witness>();
    Frame();
    parent->Destroy();
    EXPECT_EQ(calls, "Sn Un Dn Xn ");
    EXPECT_FALSE(witness);
    EXPECT_THROW(witness->number++, Gone);
    EXPECT_EQ(node->WorldPosition(), Vec3(4, 5));
    EXPECT_EQ(Frame(), "");
}

TEST_F(Scenes, ANodeDestroyedWhileItsParentIsBeingHiddenGetsNoFurtherCalls)
{
    Node* panel = Scene::Root()->AddChild("p");
    auto* opener = panel->AddChild("a")->Add<Witness>();
    opener->friendOf = panel->AddChild("b")->Add<Witness>();
    opener->destroysFriend = true;
    Frame();
    calls.clear();
    panel->SetActive(false);
    EXPECT_EQ(calls, "Da Db Xb ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(Scenes, AFieldTakesItsOwnPartsFirstAndListsTakeNumberedChildren)
{
    Templates::Read(
        "node top class=Witness number=7\n"
        "  node inner class=Witness friendOf=/friendof\n"
        "    node friendOf class=Witness friendOf=/friendof slots=/friendof\n"
        "    node slots_0 class=Witness friendOf=/friendof slots=/friendof\n"
        "  node friendof class=Witness friendOf=/inner slots=/inner\n"
        "  node slot*3 1 2 step=10,0 into=slots class=Witness friendOf=/inner slots=/inner\n",
        "test");
    auto* top = Templates::Make("top", Scene::Root())->Get<Witness>();
    EXPECT_EQ(top->number, 7);
    EXPECT_EQ(top->friendOf->node->Parent(), top->node);
    ASSERT_EQ(top->slots.size(), 3u);
    EXPECT_EQ(top->slots[2]->node->Position(), Vec3(21, 2));
    EXPECT_TRUE(Templates::Check("top").empty()) << Templates::Check("top")[0];
}

TEST_F(Scenes, AClassHasItsOwnFieldsBehindThoseOfItsBase)
{
    Templates::Read("node guide class=Guide number=7 words=Bye", "test");
    Node* node = Templates::Make("guide", Scene::Root());
    auto* guide = node->Get<Guide>();
    std::string names;
    for (const engine::Field& field : engine::FieldsOf(*guide)) names += std::string(field.name) + " ";
    EXPECT_EQ(names, "friendOf slots number words number ");
    EXPECT_EQ(guide->words, "Bye");
    EXPECT_EQ(guide->Witness::number, 7);
    EXPECT_EQ(guide->number, 0.5f);
    EXPECT_EQ(guide->heard, 1);
}

TEST_F(Scenes, PlainWidgetsEndEvenIfTheirClassRefersToItself)
{
    Templates::Read("node twins class=Twin", "test");
    EXPECT_TRUE(Templates::Make("twins", Scene::Root())->Get<Twin>()->left);
}

TEST_F(Scenes, AUseLineWithoutASizeKeepsThatOfTheTemplate)
{
    Templates::Read(
        "spr pond 0 0 6 3\n"
        "node garden\n"
        "  use pond 1 2 as=first\n"
        "  use pond 1 2 4 2 as=second\n",
        "test");
    Node* garden = Templates::Make("garden", Scene::Root());
    EXPECT_EQ(garden->Find("first")->Position(), Vec3(1, 2));
    EXPECT_EQ(garden->Find("first")->Get<SpriteView>()->Size(), Vec2(6, 3));
    EXPECT_EQ(garden->Find("second")->Get<SpriteView>()->Size(), Vec2(4, 2));
}

TEST_F(Scenes, ANodeKeepsItsPlaceUnderAnotherParent)
{
    Node* a = Scene::Root()->AddChild("a");
    a->SetPosition({10, 0});
    a->SetAngles({0, 0, 90});
    a->SetScale({-2, 2, 1});
    Node* b = Scene::Root()->AddChild("b");
    b->SetPosition({0, 5});
    Node* n = b->AddChild("n");
    n->SetPosition({1, 1});
    n->SetParent(a);
    EXPECT_NEAR(n->WorldPosition().x, 1, 1e-5);
    EXPECT_NEAR(n->WorldPosition().y, 6, 1e-5);
    n->SetParent(b, Node::Keep::Local);
    EXPECT_EQ(n->WorldPosition(), n->Position() + Vec3(0, 5));
    a->SetScale(0);
    EXPECT_EQ(a->ToLocal({3, 3}), Vec3());
}

TEST_F(Scenes, AnAreaStretchesBetweenTwoAnchorsAndStaysPutWhenAsked)
{
    Node* parent = Scene::Root()->AddChild("parent");
    parent->MakeArea().SetSize({200, 100});
    Area& area = parent->AddChild("child")->MakeArea();
    area.SetAnchors({0, 0}, {1, 1});
    area.SetOffsets({10, 20}, {-30, -40});
    EXPECT_EQ(area.Size(), Vec2(160, 40));
    EXPECT_EQ(area.WorldCorners()[0], Vec3(-90, -30));
    parent->area->SetSize({400, 100});
    EXPECT_EQ(area.Size(), Vec2(360, 40));
    auto before = area.WorldCorners();
    area.SetAnchors({1, 1}, {1, 1}, Area::Keep::Place);
    area.SetPivot({0, 1}, Area::Keep::Place);
    EXPECT_EQ(area.WorldCorners(), before);
}

}  // namespace
