#include "engine/assets/Texture.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Mask.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

// Records which nodes are drawn, their opacity and their clip.
class Recorder : public Painter {
public:
    void Begin(const View& now, Texture*, const Color&) override { view = now; }
    void End() override {}
    void Picture(const Texture*, const Rect&, const Affine&, const Rect&, const Color&, Blend) override {}
    void Mesh(const Texture*, std::span<const Vertex>, std::span<const int>, const Affine&, Blend) override {}
    void SetClip(std::optional<Rect> pixels) override { clip = pixels; }

    std::string names;
    std::optional<Rect> clip;
};

class Named : public Drawing {
public:
    void Draw(Painter& painter) override
    {
        auto& recorder = dynamic_cast<Recorder&>(painter);
        recorder.names += node->Name();
        alpha = painter.alpha;
        clip = recorder.clip;
    }
    Rect LocalBounds() const override { return {-0.5f, -0.5f, 1, 1}; }

    float alpha = 0;
    std::optional<Rect> clip;
};

class DrawOrders : public testing::Test {
protected:
    void SetUp() override { camera = Scene::Root()->AddChild("camera")->Add<Camera>(); }

    Named* Add(const char* name, Node* parent = Scene::Root(), Vec3 place = {})
    {
        Node* node = parent->AddChild(name);
        node->SetPosition(place);
        return node->Add<Named>();
    }
    std::string Drawn()
    {
        Recorder painter;
        Camera::DrawAll(painter);
        return painter.names;
    }

    Game game;
    Camera* camera = nullptr;
};

TEST_F(DrawOrders, LayerThenOrderThenDepthThenTreeDecide)
{
    Named* a = Add("a");
    Named* b = Add("b", Scene::Root(), {0, 0, 5});
    Named* c = Add("c");
    Named* d = Add("d");
    EXPECT_EQ(Drawn(), "bacd");
    a->SetOrder(1);
    EXPECT_EQ(Drawn(), "bcda");
    b->SetSortingLayer(1);
    d->SetOrder(-7);
    EXPECT_EQ(Drawn(), "dcab");
    c->node->SetPosition({0, 0, -1});
    c->SetOrder(1);
    EXPECT_EQ(Drawn(), "dacb");
    a->node->SetLast();
    a->SetOrder(1);
    c->node->SetPosition({});
    EXPECT_EQ(Drawn(), "dcab");
    camera->mask = ~LayerBit(3);
    d->node->SetLayer(3);
    b->SetOn(false);
    EXPECT_EQ(Drawn(), "ca");
}

TEST_F(DrawOrders, ACanvasIsDrawnAsAWholeAndNotRaisedWhenShownAgain)
{
    auto canvas = [&](const char* name) {
        Node* node = Scene::Root()->AddChild(name);
        return node->Add<Canvas>();
    };
    Canvas* first = canvas("1");
    Canvas* second = canvas("2");
    Named* a = Add("a", first->node, {0, 0, -9});
    Add("b", first->node, {0, 0, 9});
    Add("c", second->node);
    Add("s");
    EXPECT_EQ(Drawn(), "sabc");
    first->node->SetActive(false);
    first->node->SetActive(true);
    EXPECT_EQ(Drawn(), "sabc");
    first->SetOrder(1);
    EXPECT_EQ(Drawn(), "scab");
    a->SetOrder(2);  // is no longer drawn together with its canvas
    EXPECT_EQ(Drawn(), "scba");

    // Without an order of its own an inner canvas stays in its place in the tree.
    Canvas* inner = a->node->AddChild("inner")->Add<Canvas>();
    Add("d", inner->node);
    EXPECT_EQ(Drawn(), "scdba");
    inner->SetOrder(7);
    EXPECT_EQ(Drawn(), "scbad");

    std::string front;
    for (const Drawing* drawing : Canvas::FrontFirst()) front += drawing->node->Name();
    EXPECT_EQ(front, "dabc");
}

TEST_F(DrawOrders, GroupsFadeAndMasksClipWhateverIsBelow)
{
    Node* sheet = Scene::Root()->AddChild("sheet");
    sheet->Add<Canvas>();
    Node* outer = sheet->AddChild("outer");
    outer->MakeArea().SetSize({200, 100});
    Node* inner = outer->AddChild("inner");
    inner->MakeArea().SetSize({300, 50});
    Named* a = Add("a", inner);
    Drawn();
    EXPECT_FALSE(a->clip);

    outer->Add<Group>()->alpha = 0.5f;
    inner->Add<Group>()->alpha = 0.5f;
    outer->Add<Mask>();
    Mask* mask = inner->Add<Mask>();
    Drawn();
    EXPECT_FLOAT_EQ(a->alpha, 0.25f);
    ASSERT_TRUE(a->clip);
    EXPECT_NEAR(a->clip->x, 567, 0.01);  // the screen has 1334 x 750 pixels, its middle is (667, 375)
    EXPECT_NEAR(a->clip->y, 350, 0.01);
    EXPECT_NEAR(a->clip->width, 200, 0.01);
    EXPECT_NEAR(a->clip->height, 50, 0.01);

    mask->SetOn(false);
    Drawn();
    EXPECT_NEAR(a->clip->height, 100, 0.01);
    outer->Get<Group>()->alpha = 0;
    EXPECT_EQ(Drawn(), "");
}

TEST_F(DrawOrders, AFailingDrawingDoesNotHideTheOthers)
{
    class Failing : public Named {
    public:
        void Draw(Painter&) override { throw std::runtime_error("no picture"); }
    };
    Add("a");
    Scene::Root()->AddChild("x")->Add<Failing>();
    Add("b");
    ExpectException("no picture");
    EXPECT_EQ(Drawn(), "ab");
}

TEST_F(DrawOrders, PickTakesTheThingThatIsDrawnInFront)
{
    camera->size = 6.5f;
    auto box = [&](const char* name, float depth) {
        Named* drawing = Add(name, Scene::Root(), {0, 0, depth});
        return drawing->node->Add<HitBox>();
    };
    HitBox* near = box("near", 1);
    HitBox* far = box("far", 2);
    Vec2 middle = camera->PixelSize() / 2;
    EXPECT_EQ(Pick(*camera, middle), near);
    far->node->SetPosition({});
    EXPECT_EQ(Pick(*camera, middle), far);
    far->node->SetLayer(4);
    EXPECT_EQ(Pick(*camera, middle, ~LayerBit(4)), near);
    EXPECT_EQ(Overlap({}, 4), std::vector{far});
    near->offset = {2, 0};
    near->node->SetAngles({0, 0, 90});
    EXPECT_EQ(Pick(*camera, middle, 1), nullptr);
    EXPECT_EQ(Pick(*camera, camera->WorldToScreen({0, 2.4f}), 1), near);
}

TEST_F(DrawOrders, PickLooksPastAnEmptyCornerToTheThingBehind)
{
    HitBox* near = Add("near", Scene::Root(), {0, 0, 1})->node->Add<HitBox>();
    HitBox* far = Add("far", Scene::Root(), {0.6f, 0.6f, 2})->node->Add<HitBox>();
    auto at = [&](float way) { return Pick(*camera, camera->WorldToScreen({way, way})); };
    EXPECT_EQ(at(0.3f), near);
    EXPECT_EQ(at(0.45f), far);
    far->node->SetActive(false);
    EXPECT_EQ(at(0.45f), near) << "Pick missed the box at its empty corner, although nothing is behind it";
}

TEST_F(DrawOrders, PickSortsAThingByItsFirstDrawing)
{
    for (const bool isBoxAround : {false, true}) {
        auto thing = [&](const char* name, float depth) {
            Node* node = Scene::Root()->AddChild(name);
            Add("picture", node, {0, 0, depth});
            Add("hat", node, {0, 0, -depth});  // Pick compares the first drawings of both nodes and ignores their hats
            return (isBoxAround ? node : node->AddChild("touch"))->Add<HitBox>();
        };
        HitBox* near = thing("near", 1);
        HitBox* far = thing("far", 2);
        EXPECT_EQ(Pick(*camera, camera->PixelSize() / 2), near) << "with the box around the pictures: " << isBoxAround;
        near->SetOn(false);
        far->SetOn(false);
    }
}

TEST_F(DrawOrders, PickPrefersAVisiblePixelToTheEmptyPartOfABox)
{
    engine::Picture quarter(8, 8);
    quarter.Fill(4, 0, 2, 2, {0, 0, 0, 255});
    const auto sprite = std::make_shared<Sprite>(Sprite{
        .texture = std::make_shared<Texture>("quarter", quarter.ToPng()), .region = {4, 0, 4, 4}, .pixelsPerUnit = 2});
    auto thing = [&](Vec3 place) {
        Node* node = Scene::Root()->AddChild("thing");
        node->SetPosition(place);
        node->AddChild("picture")->Add<SpriteView>()->SetSprite(sprite);
        auto* touch = node->AddChild("touch")->Add<HitBox>();
        touch->asSeen = true;
        return touch;
    };
    HitBox* near = thing({0, 0, 1});
    HitBox* far = thing({1, 0, 2});
    auto at = [&](Vec2 world) { return Pick(*camera, camera->WorldToScreen(world)); };
    EXPECT_EQ(at({-0.9f, 0.9f}), near);
    EXPECT_EQ(at({0.2f, 0.2f}), far);
    EXPECT_EQ(at({0.2f, -0.2f}), near) << "Pick missed the box where no picture is seen";
}

// ---- cameras and canvases

TEST_F(DrawOrders, CameraPoints)
{
    camera->node->SetPosition({7.5f, 8});
    camera->size = 6.5f;
    Vec2 pixel = camera->WorldToScreen({8.5f, 8});
    EXPECT_NEAR(pixel.x, 724.7, 0.05);
    EXPECT_NEAR(pixel.y, 375, 0.05);
    Vec3 back = camera->ScreenToWorld(pixel);
    EXPECT_NEAR(back.x, 8.5, 1e-4);
    EXPECT_NEAR(camera->WorldToViewport({7.5f, 14.5f}).y, 1, 1e-5);
    EXPECT_TRUE(camera->Sees({7, 14, 1, 1}));
    EXPECT_FALSE(camera->Sees({7, 14.6f, 1, 1}));
}

TEST_F(DrawOrders, ACanvasFillsTheWindowAndItsNodesHaveTheirPlacesInTheWorld)
{
    Device::Get().screen = {1000, 750};
    camera->node->SetPosition({40, -20});
    camera->size = 3;
    Canvas* canvas = Scene::Root()->AddChild("canvas")->Add<Canvas>();
    EXPECT_NEAR(canvas->Scale(), 0.7496, 1e-4);
    EXPECT_NEAR(canvas->Size().x, 1334, 0.01);
    EXPECT_NEAR(canvas->Size().y, 1000.5, 0.01);

    Node* corner = canvas->node->AddChild("corner");
    corner->MakeArea().SetAnchors({1, 1}, {1, 1});
    Vec2 pixel = camera->WorldToScreen(corner->WorldPosition());
    EXPECT_NEAR(pixel.x, 1000, 0.01);
    EXPECT_NEAR(pixel.y, 750, 0.01);
    EXPECT_NEAR(canvas->ScreenToCanvas({1000, 750}).y, 500.25, 0.01);
    EXPECT_NEAR(canvas->CanvasToScreen({0, -500.25f}).y, 0, 0.01);

    // Fitting the canvas again must not mark the nodes below as moved.
    uint32_t version = corner->PlaceVersion();
    canvas->Fit();
    EXPECT_EQ(corner->PlaceVersion(), version);

    Node* sign = Scene::Root()->AddChild("sign");
    sign->SetPosition({5, 3});
    sign->Add<Canvas>()->SetKind(Canvas::Kind::World);
    EXPECT_NEAR(sign->Get<Canvas>()->CanvasToWorld({100, 0}).x, 6, 1e-5);
}

}  // namespace
