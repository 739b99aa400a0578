#include "engine/desktop/Screenshot.h"

#include "engine/assets/Sprite.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/scene/LineView.h"
#include "engine/scene/MeshView.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SpriteView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

using namespace engine;

namespace engine {
void PrintTo(const Pixel& p, std::ostream* to)
{
    *to << "(" << int(p.r) << " " << int(p.g) << " " << int(p.b) << " " << int(p.a) << ")";
}
}  // namespace engine

namespace {

constexpr Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, white{255, 255, 255, 255},
    black{0, 0, 0, 255};

// A screen of 100 x 60 pixels, one to a unit of the world, with its middle at the origin.
class Pixels : public testing::Test {
protected:
    void SetUp() override
    {
        Device::Get().screen = {100, 60};
        camera = Scene::Root()->AddChild("camera")->Add<Camera>();
        camera->size = 30;
    }

    static std::shared_ptr<const Sprite> Make(engine::Picture picture)
    {
        Sprite sprite;
        sprite.region = {0, 0, float(picture.Width()), float(picture.Height())};
        sprite.texture = std::make_shared<Texture>("test", std::move(picture));
        sprite.pixelsPerUnit = 1;
        return std::make_shared<const Sprite>(std::move(sprite));
    }
    // Red and green above blue and white, each 10 pixels wide and high.
    static std::shared_ptr<const Sprite> Quarters()
    {
        engine::Picture picture(20, 20, white);
        picture.Fill(0, 0, 10, 10, red);
        picture.Fill(10, 0, 10, 10, green);
        picture.Fill(0, 10, 10, 10, blue);
        return Make(std::move(picture));
    }
    static SpriteView* Show(std::shared_ptr<const Sprite> sprite, Vec3 place = {})
    {
        Node* node = Scene::Root()->AddChild("sprite");
        node->SetPosition(place);
        auto* view = node->Add<SpriteView>();
        view->SetSprite(std::move(sprite));
        return view;
    }
    // The pixel that the screen shows at a point of the world.
    static Pixel At(float x, float y) { return Screenshot::Take().At(int(50 + x), int(30 - y)); }

    Game game;
    Camera* camera = nullptr;
};

TEST_F(Pixels, ALineKeepsItsWidthAroundCornersAndMayCloseIntoARing)
{
    auto* line = Scene::Root()->AddChild("line")->Add<LineView>();
    line->width = 6;
    line->points = {{-20, -20}, {20, -20}, {20, 20}, {-20, 20}};
    line->SetColor(Color::Hex(0xFF0000));
    EXPECT_EQ(At(0, -20), red);
    EXPECT_EQ(At(21, -21), red);
    EXPECT_EQ(At(0, 0), black);
    EXPECT_EQ(At(-20, 0), black);
    line->closed = true;
    EXPECT_EQ(At(-20, 0), red);
    EXPECT_EQ(At(-25, 0), black);
}

TEST_F(Pixels, SpritesShowAsSoonAsTheyReachIntoView)
{
    SpriteView* view = Show(Quarters(), {100, 0});
    EXPECT_EQ(At(45, 5), black);
    view->SetSize({120, 20});
    EXPECT_EQ(At(45, 5), red);
    view->SetSize({});
    EXPECT_EQ(At(45, 5), black);
    view->SetSprite(Make(engine::Picture(120, 20, green)));
    EXPECT_EQ(At(45, 5), green);
    view->SetSprite(Quarters());
    EXPECT_EQ(At(45, 5), black);
    camera->node->SetPosition({50, 0});
    EXPECT_EQ(At(45, 5), red);
    camera->node->SetPosition({});
    view->node->SetPosition({50, 0});
    EXPECT_EQ(At(45, 5), red);
}

TEST_F(Pixels, SpritesFlipTurnAndStretch)
{
    SpriteView* view = Show(Quarters());
    EXPECT_EQ(At(-5, 5), red);
    EXPECT_EQ(At(5, -5), white);
    EXPECT_EQ(At(11, 5), black);
    view->SetFlip(true, false);
    EXPECT_EQ(At(-5, 5), green);
    view->SetFlip(true, true);
    EXPECT_EQ(At(-5, 5), white);
    view->SetFlip(false, false);
    view->node->SetScale({-1, 1, 1});
    EXPECT_EQ(At(-5, 5), green);
    view->node->SetScale(1);
    view->node->SetAngles({0, 0, 90});
    EXPECT_EQ(At(-5, 5), green);
    EXPECT_EQ(At(-5, -5), red);
    view->node->SetAngles({0, 0, 45});
    EXPECT_EQ(At(0, 7), green);
    EXPECT_EQ(At(-9, 9), black);
    view->node->SetAngles({});
    view->SetSize({40, 0});
    EXPECT_EQ(At(-18, 5), red);
}

TEST_F(Pixels, NothingShowsBetweenBoxesThatMeetInTheMiddleOfAPixel)
{
    constexpr float hair = 1e-5f;
    Show(Make(engine::Picture(10, 10, green)), {0, 5.5f + hair});
    Show(Make(engine::Picture(10, 10, green)), {0, -4.5f - hair});
    engine::Picture picture = Screenshot::Take();
    for (int y = 22; y < 38; y++) EXPECT_EQ(picture.At(50, y), green) << y;
}

TEST_F(Pixels, SpritesLookTheSameWhenTheyReachBeyondTheScreen)
{
    engine::Picture speckled(23, 11);
    for (int x = 0; x < 23; x++) {
        for (int y = 0; y < 11; y++) speckled.Set(x, y, {uint8_t(x * 11), uint8_t(y * 20), 255, uint8_t(x * y * 37)});
    }
    speckled.Fill(3, 2, 15, 3, white);
    SpriteView* view = Show(Make(std::move(speckled)));
    const engine::Picture middle = Screenshot::Take();
    for (int right = -61; right < 62; right++) {
        int down = right % 2 == 0 ? 0 : right / 2;
        view->node->SetPosition({float(right), float(-down)});
        engine::Picture moved = Screenshot::Take();
        for (int i = 0; i < 6000; i++) {
            int x = i % 100, y = i / 100, fromX = x - right, fromY = y - down;
            bool isInside = fromX >= 0 && fromY >= 0 && fromX < 100 && fromY < 60;
            ASSERT_EQ(moved.At(x, y), isInside ? middle.At(fromX, fromY) : black) << x << " " << y << " at " << right;
        }
    }
}

TEST_F(Pixels, HugeSpritesAreDrawnAsFarAsTheyAreVisible)
{
    SpriteView* view = Show(Make(engine::Picture(8, 8, green)));
    view->SetSize({2e6f, 3e6f});
    EXPECT_EQ(At(-40, 20), green);
    view->node->SetAngles({0, 0, 10});
    EXPECT_EQ(At(40, -20), green);
}

TEST_F(Pixels, ShrunkPicturesCountEveryPixelAndHaveNoDarkRim)
{
    engine::Picture stripes(64, 64, black);
    for (int x = 0; x < 64; x += 2) stripes.Fill(x, 0, 1, 64, white);
    Show(Make(std::move(stripes)))->SetSize({16, 16});
    Pixel grey = At(0, 0);
    EXPECT_NEAR(grey.r, 128, 2);

    // The transparent pixels around the white square have the colour black, as most drawing programs save them.
    engine::Picture square(40, 40, {0, 0, 0, 0});
    square.Fill(10, 10, 20, 20, white);
    camera->background = {1, 1, 1, 1};
    SpriteView* view = Show(Make(std::move(square)), {0, 0, -1});
    view->SetSize({17, 17});
    for (float angle : {0.0f, 30.0f}) {
        view->node->SetAngles({0, 0, angle});
        Scene::Root()->Find("sprite")->SetActive(false);
        engine::Picture picture = Screenshot::Take();
        for (int x = 35; x < 65; x++) EXPECT_GE(picture.At(x, 30).r, 253) << x << " at " << angle;
    }
}

TEST_F(Pixels, NeighbouringTrianglesShowNoSeamAndHaveSoftEdges)
{
    auto* mesh = Scene::Root()->AddChild("mesh")->Add<MeshView>();
    mesh->SetColor({1, 1, 1, 0.5f});
    mesh->vertices = {{{-20, -20}}, {{-25, 20}}, {{20, 21}}, {{25, -19}}};
    mesh->indices = {0, 1, 2, 2, 0, 3};
    engine::Picture picture = Screenshot::Take();
    for (int y = 13; y < 47; y++) {
        for (int x = 32; x < 69; x++) ASSERT_NEAR(picture.At(x, y).r, 127, 2) << x << " " << y;
    }
    int between = 0;
    for (int y = 15; y < 45; y++) {
        for (int x = 24; x < 32; x++) between += picture.At(x, y).r > 10 && picture.At(x, y).r < 118;
    }
    EXPECT_GT(between, 15);  // the left edge leans, so about one pixel in each row is covered in part
}

TEST_F(Pixels, ATurnedPictureShowsNoSeamsAtItsBorders)
{
    Sprite bordered = *Make(engine::Picture(300, 300, white));
    bordered.border = {100, 100, 100, 100};
    Node* frame = Scene::Root()->AddChild("canvas")->Add<Canvas>()->node->AddChild("frame");
    frame->Add<Image>()->sprite = std::make_shared<const Sprite>(std::move(bordered));
    frame->MakeArea().SetSize({900, 600});
    frame->SetAngles({0, 0, 7});
    engine::Picture picture = Screenshot::Take();
    for (int y = 15; y < 45; y++) {
        for (int x = 25; x < 75; x++) ASSERT_GE(picture.At(x, y).r, 253) << x << " " << y;
    }
}

TEST_F(Pixels, BordersOfALowBoxShrinkAlikeAndThoseOfANarrowOneKeepTheirHeight)
{
    Device::Get().screen = {1334, 750};
    engine::Picture picture(30, 30, white);
    picture.Fill(0, 0, 10, 10, red);
    Sprite bordered = *Make(std::move(picture));
    bordered.border = {10, 10, 10, 10};
    Node* bar = Scene::Root()->AddChild("canvas")->Add<Canvas>()->node->AddChild("bar");
    bar->Add<Image>()->sprite = std::make_shared<const Sprite>(std::move(bordered));
    for (auto [size, corner] : {std::pair{Vec2{100, 10}, std::pair{5, 5}}, {Vec2{10, 100}, {5, 10}}}) {
        bar->MakeArea().SetSize(size);
        engine::Picture shown = Screenshot::Take();
        int left = int(667 - size.x / 2), top = int(375 - size.y / 2);
        int width = 0, height = 0;  // of the red corner
        while (shown.At(left + width, top) == red) width++;
        while (shown.At(left, top + height) == red) height++;
        EXPECT_EQ(std::pair(width, height), corner) << "in a box of " << size.x << " x " << size.y;
    }
}

TEST_F(Pixels, ABoxCanBeShadedFromTopToBottom)
{
    auto* mesh = Scene::Root()->AddChild("mesh")->Add<MeshView>();
    Color top{1, 0, 0, 1}, bottom{0, 0, 1, 1};
    mesh->vertices = {{{-1, -1}, {}, bottom}, {{-1, 1}, {}, top}, {{1, 1}, {}, top}, {{1, -1}, {}, bottom}};
    mesh->indices = {0, 1, 2, 0, 2, 3};
    mesh->node->SetScale({10, 50, 1});  // reaches beyond the screen
    for (float turned : {0.0f, 0.01f}) {
        mesh->node->SetAngles({0, 0, turned});
        EXPECT_NEAR(At(0, 25).r, 191, 3) << turned;
        EXPECT_NEAR(At(0, 25).b, 64, 3) << turned;
        EXPECT_NEAR(At(9, -25).b, 191, 3) << turned;
        EXPECT_EQ(At(12, 0), black) << turned;
    }
}

TEST_F(Pixels, LooksChangeWhatIsShown)
{
    SpriteView* view = Show(Quarters());
    auto look = std::make_shared<Look>();
    view->look = look;
    struct Case {
        const char* name;
        Dict<std::string, Color> values;
        Vec2 place;
        Pixel shown;
    };
    auto number = [](float value) { return Color{value, 0, 0, 0}; };
    const Case cases[] = {
        {"", {{"_Hue", number(120)}}, {-5, 5}, green},
        {"", {{"_Saturation", number(0)}}, {-5, 5}, white},
        {"", {{"_Value", number(0.2f)}}, {-5, 5}, {51, 0, 0, 255}},
        {"", {{"_Color", {0, 1, 1, 1}}}, {5, -5}, {0, 255, 255, 255}},
        {"grey", {}, {5, -5}, {0xF3, 0xE6, 0xDC, 255}},
        {"crop", {}, {0, 7}, green},
        {"crop", {}, {-9, 9}, black},
        {"sweep", {{"_Percent", number(0.3f)}}, {-5, 5}, red},
        {"sweep", {{"_Percent", number(0.3f)}}, {-3, 5}, black},
        {"hole", {{"_Center", {5, 5, 0, 0}}, {"_SliderX", number(2)}, {"_SliderY", number(3)}}, {6, 7}, black},
        {"hole", {{"_Center", {5, 5, 0, 0}}, {"_SliderX", number(2)}, {"_SliderY", number(3)}}, {8, 5}, green},
    };
    for (const Case& one : cases) {
        look->name = one.name;
        look->values = one.values;
        EXPECT_EQ(At(one.place.x, one.place.y), one.shown) << one.name << " " << one.place.x << " " << one.place.y;
    }
    look->name = "";
    look->values = {{"_Hue", number(120)}};
    view->SetValue("_Hue", 240);
    EXPECT_EQ(At(-5, 5), blue);
    EXPECT_EQ(view->Number("_Hue", 0), 240);
    view->SetFlip(true, true);
    EXPECT_EQ(At(5, 5), green);
}

TEST_F(Pixels, ARoundHoleLeavesTheRestCovered)
{
    Device::Get().screen = {1334, 750};
    SpriteView* view = Show(Make(engine::Picture(1, 1, white)));
    view->SetSize({60, 60});
    auto look = std::make_shared<Look>(Look{"hole"});
    look->values = {{"_Center", {10, 0, 0, 0}}, {"_Slider", {8, 0, 0, 0}}};
    view->look = look;
    engine::Picture picture = Screenshot::Take();
    auto at = [&](float x, float y) { return picture.At(int(667 + x * 12.5f), int(375 - y * 12.5f)); };
    EXPECT_EQ(at(10, 0), black);
    EXPECT_EQ(at(17.5f, 0), black);
    EXPECT_EQ(at(18.5f, 0), white);
    for (Vec2 corner : {Vec2{-29.8f, -29.8f}, {29.8f, -29.8f}, {-29.8f, 29.8f}, {29.8f, 29.8f}}) {
        EXPECT_EQ(at(corner.x, corner.y), white);
    }
}

TEST_F(Pixels, ACameraCanDrawIntoAPictureThatOthersShow)
{
    auto film = std::make_shared<Texture>("film", engine::Picture(10, 10));
    auto* second = Scene::Root()->AddChild("second")->Add<Camera>();
    second->target = film;
    second->size = 5;
    second->depth = -1;
    second->mask = LayerBit(1);
    second->node->SetPosition({500, 0});
    Show(Make(engine::Picture(4, 4, red)), {500, 0})->node->SetLayer(1);

    auto* wall = Scene::Root()->AddChild("wall")->Add<MeshView>();
    wall->texture = film;
    wall->vertices = {
        {{-20, -20}, {0, 10}, {}}, {{-20, 20}, {0, 0}, {}}, {{20, 20}, {10, 0}, {}}, {{20, -20}, {10, 10}, {}}};
    wall->indices = {0, 1, 2, 0, 2, 3};
    EXPECT_EQ(At(0, 0), red);
    EXPECT_EQ(At(-11, 0), black);  // the second camera would draw a larger square on the screen itself
    EXPECT_EQ(film->Pixels().At(1, 1).a, 0);
}

}  // namespace
