#include "game/sample/SampleIsland.h"

#include "engine/core/Format.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/HitBox.h"
#include "engine/scene/Layers.h"
#include "engine/scene/MeshView.h"
#include "engine/ui/Pointer.h"

using namespace engine;

FIELDS(SampleIsland, Component, mapCamera)

namespace {

constexpr Vec2 halfCell{1.5f, 0.75f};
constexpr float smallestView = 3.5f, largestView = 14;
constexpr std::string_view chains[] = {"flower", "tree", "mushroom", "stone", "house", "crop", "chest", "gem"};
constexpr std::string_view dragons[] = {"dragon_grass", "dragon_wave", "dragon_fire", "dragon_dawn", "dragon_dusk"};

}  // namespace

// ---- cells: x leads to the upper right, y to the upper left

Vec2 SampleIsland::PlaceOf(Place cell)
{
    return {float(cell.x - cell.y) * halfCell.x, float(cell.x + cell.y) * halfCell.y};
}

SampleIsland::Place SampleIsland::CellAt(Vec2 world)
{
    float along = world.x / halfCell.x, up = world.y / halfCell.y;
    return {int(std::lround((up + along) / 2)), int(std::lround((up - along) / 2))};
}

SampleIsland::Cell& SampleIsland::At(Place cell) { return cells[size_t(cell.x * side + cell.y)]; }

bool SampleIsland::IsLand(Place cell)
{
    return cell.x >= 0 && cell.y >= 0 && cell.x < side && cell.y < side && At(cell).land != Land::Sea;
}

bool SampleIsland::IsFree(Place cell)
{
    return IsLand(cell) && !At(cell).thing && At(cell).land != Land::Locked && At(cell).land != Land::Dead;
}

// ---- building it

void SampleIsland::Created()
{
    cells.resize(side * side);
    Shape();
    BuildSea();
    // From the back to the front, so that equal drawings already lie in order.
    for (int sum = 2 * side - 2; sum >= 0; sum--) {
        for (int x = std::max(0, sum - side + 1); x <= std::min(sum, side - 1); x++) BuildCell({x, sum - x});
    }
    BuildThings();

    outline = Put(node, "selected_outline_square", {}, "Outline");
    outline->SetColor(Color::Hex(0x7CFF3A));
    outline->node->SetActive(false);

    Vec2 start = PlaceOf({10, 7});
    mapCamera->node->SetPosition(Vec3(start));
    Gestures::LookThrough(mapCamera);
    Gestures::Event_Drag().Add(this, &SampleIsland::OnDrag);
    Gestures::Event_Pinch().Add(this, &SampleIsland::OnPinch);
}

void SampleIsland::Shape()
{
    for (int x = 0; x < side; x++) {
        for (int y = 0; y < side; y++) {
            float dx = float(x) - 17, dy = float(y) - 17, turn = std::atan2(dy, dx);
            float rim = 15 + 1.3f * std::sin(3 * turn + 1) + 0.9f * std::sin(5 * turn);
            if (std::hypot(dx, dy) > rim) continue;
            Land& land = At({x, y}).land;
            land = x + y > 44 ? Land::Locked : x + y > 36 ? Land::Dead : Land::Grass;
            if (std::hypot(dx + 8, dy + 3) < 2.6f) land = Land::Sand;
        }
    }
}

SpriteView* SampleIsland::Put(Node* parent, std::string_view sprite, Vec2 place, std::string_view layer, int32_t order)
{
    Node* made = parent->AddChild(std::string(sprite));
    made->SetPosition(Vec3(place));
    auto* view = made->Add<SpriteView>();
    view->sprite = Sprites::Find(sprite);
    view->SetSortingLayer(SortingLayers().Number(layer));
    view->SetOrder(order);
    return view;
}

void SampleIsland::BuildSea()
{
    // One sheet from the brightest to the deepest water, which moves with the camera.
    sea = mapCamera->node->AddChild("Sea");
    auto* sheet = sea->Add<MeshView>();
    Color top = Color::Hex(0x55CBDD), bottom = Color::Hex(0x2C95C4);
    sheet->vertices = {{{-1, -1}, {}, bottom}, {{-1, 1}, {}, top}, {{1, 1}, {}, top}, {{1, -1}, {}, bottom}};
    sheet->indices = {0, 1, 2, 0, 2, 3};
    sheet->SetSortingLayer(SortingLayers().Number("Sea"));
    for (int i = 0; i < 90; i++) {
        Place cell{random.Int(-8, side + 8), random.Int(-8, side + 8)};
        bool nearLand = false;
        for (int x = -2; x <= 2; x++) {
            for (int y = -2; y <= 2; y++) nearLand = nearLand || IsLand({cell.x + x, cell.y + y});
        }
        if (nearLand) continue;
        SpriteView* wave = Put(node, "wave", PlaceOf(cell), "Sea", 1);
        Tweens::To(wave->node, Scale, Vec3(1.2f, 1, 1), 2.4f)
            .Ease(Ease::InOutSine)
            .Loops(-1, Loop::BackAndForth)
            .Delay(random.Float(0, 2.4f));
    }
}

void SampleIsland::BuildCell(Place cell)
{
    if (!IsLand(cell)) return;
    Vec2 place = PlaceOf(cell);
    Land land = At(cell).land;
    int32_t order = -(cell.x + cell.y);
    bool left = !IsLand({cell.x - 1, cell.y}), right = !IsLand({cell.x, cell.y - 1});
    if (left || right || !IsLand({cell.x + 1, cell.y}) || !IsLand({cell.x, cell.y + 1})) {
        SpriteView* glow = Put(node, "soft_spot", place - Vec2{0, 0.8f}, "Shallows");
        glow->size = {7.8f, 3.9f};
        glow->SetColor(Color::Hex(0x93F0DC, 0.72f));
        for (auto [size, color, above] : {std::tuple{1.2f, 0xA9F0E4u, 1}, std::tuple{1.05f, 0xFFFFFFu, 2}}) {
            SpriteView* foam = Put(node, "shore", place - Vec2{0, 0.8f}, "Shallows", above);
            foam->node->SetScale(size);
            foam->SetColor(Color::Hex(color));
            Tweens::To(foam->node, Scale, Vec3(1, 1, 1) * size * 1.04f, 2.4f)
                .Ease(Ease::InOutSine)
                .Loops(-1, Loop::BackAndForth)
                .Delay(random.Float(0, 2.4f));
        }
        if (left) Put(node, "wall_dark_left-1", place, "Walls", order);
        if (right) Put(node, "wall_light_right-1", place, "Walls", order);
    }
    std::string_view kind = land == Land::Sand ? "ground_sand_" : land == Land::Grass ? "ground_" : "ground_dead_";
    SpriteView* ground = Put(node, std::string(kind) + (random.Int(0, 4) == 0 ? "2" : "1"), place, "Ground",
                             land == Land::Dead || land == Land::Locked ? 0 : 1);
    if (land != Land::Locked) return;
    ground->node->SetName("locked");
    SpriteView* cover = Put(node, "cover", place + Vec2{0, 0.4f}, "Cloud", order);
    cover->node->SetScale(random.Float(1.1f, 1.25f));
    cover->flipX = random.Int(0, 2) == 0;
    Tweens::To(cover->node, Position.y, place.y + 0.5f, 4)
        .Ease(Ease::InOutSine)
        .Loops(-1, Loop::BackAndForth)
        .Delay(random.Float(0, 4));
}

void SampleIsland::BuildThings()
{
    // Patches of one chain each, as a player would sort them, with clearings between.
    for (int x = 0; x < side; x++) {
        for (int y = 0; y < side; y++) {
            Place cell{x, y};
            Land land = IsLand(cell) ? At(cell).land : Land::Sea;
            if (land == Land::Sea || land == Land::Locked || land == Land::Sand) continue;
            bool clearing = (x - 11) * (x - 11) + (y - 10) * (y - 10) < 9;
            if (clearing || random.Int(0, 100) < 30) continue;
            int patch = (x / 3 * 5 + y / 3 * 3) % int(std::size(chains));
            int level = 1 + random.Int(0, 3) + (x / 3 + y / 3) % 5;
            AddThing(cell, Format("{0}_{1}", chains[patch], level));
        }
    }
    for (size_t i = 0; i < std::size(dragons); i++) AddDragon({10 + int(i) * 2, 12 - int(i)}, dragons[i]);
}

void SampleIsland::AddThing(Place cell, std::string_view sprite)
{
    bool dead = At(cell).land == Land::Dead;
    Node* thing = node->AddChild(std::string(sprite));
    thing->SetPosition(Vec3(PlaceOf(cell)));
    At(cell).thing = thing;
    int32_t order = -10 * (cell.x + cell.y);
    SpriteView* view = Put(thing, sprite, {0, -0.26f}, "Object", order);
    SpriteView* shadow = Put(thing, "soft_spot", {0, -0.2f}, "Shadow");
    float width = view->sprite->Size().x * 1.1f;
    shadow->size = {width, width / 2};
    shadow->SetColor(Color::Hex(0x1F4A44, 0.6f));
    if (dead) {
        view->SetValue("_Saturation", 0.2f);
        view->SetValue("_Value", 0.7f);
        return;
    }
    auto* box = thing->Add<HitBox>();
    box->size = {2, 1.6f};
    box->offset = {0, 0.3f};
}

// ---- dragons

void SampleIsland::AddDragon(Place cell, std::string_view kind)
{
    Node* dragon = node->AddChild(std::string(kind));
    dragon->SetPosition(Vec3(PlaceOf(cell)));
    Node* body = Put(dragon, Format("{0}_9", kind), {0, 0.6f}, "Object", 1000)->node;
    SpriteView* shadow = Put(dragon, "soft_spot", {0, -0.2f}, "Shadow", 1);
    shadow->size = {1.8f, 0.9f};
    shadow->SetColor(Color::Hex(0x1F4A44, 0.45f));
    Tweens::To(body, Position.y, 0.85f, 1.1f).Ease(Ease::InOutSine).Loops(-1, Loop::BackAndForth);
    Run(Wander(dragon));
}

Routine SampleIsland::Wander(Ref<Node> dragon)
{
    while (dragon) {
        co_await Seconds(random.Float(0.5f, 3));
        Place to{random.Int(4, 22), random.Int(4, 16)};
        if (!dragon || !IsLand(to)) continue;
        Vec2 way = PlaceOf(to) - dragon->Position().XY();
        // Dragons look to the left.
        dragon->GetWithin<SpriteView>()->flipX = way.x > 0;
        float seconds = way.Length() / 2.5f;
        Tweens::To(dragon.Get(), Position, Vec3(PlaceOf(to)), seconds).Ease(Ease::InOutSine);
        co_await Seconds(seconds);
    }
}

// ---- hands

void SampleIsland::OnDrag(const Gesture& gesture)
{
    Vec2 world = mapCamera->ScreenToWorld(gesture.place).XY();
    if (gesture.phase == Gesture::Phase::Started) {
        if (Pointers::IsOverInterface(gesture.place)) return;
        Vec2 grabbed = gesture.place - gesture.moved;
        HitBox* hit = gesture.fingers == 1 ? Pick(*mapCamera, grabbed) : nullptr;
        panning = !hit;
        if (hit) {
            carried = hit->node;
            carriedFrom = CellAt(carried->Position().XY());
            outline->node->SetActive(true);
        }
    }
    if (carried) {
        Carry(world);
        if (gesture.phase == Gesture::Phase::Ended) Drop();
    } else if (panning) {
        Vec2 moved = gesture.moved / mapCamera->View().scale;
        mapCamera->node->SetPosition(mapCamera->node->Position() - Vec3(moved));
        if (Time::RealDelta() > 0 && gesture.phase == Gesture::Phase::Updated) glide = -moved / Time::RealDelta();
        if (gesture.phase == Gesture::Phase::Ended) panning = false;
    }
}

// The thing goes from cell to cell, and the nearest free one is where it would land.
void SampleIsland::Carry(Vec2 world)
{
    Place cell = CellAt(world);
    bool fits = cell == carriedFrom || IsFree(cell);
    outline->SetColor(Color::Hex(fits ? 0x7CFF3A : 0xFF5A5A));
    outline->node->SetPosition(Vec3(PlaceOf(cell)));
    Vec3 place = Vec3(PlaceOf(cell)) + Vec3(0, 0.25f);
    if (carried->Position() == place) return;
    Tweens::Kill(carried);
    Tweens::To(carried, Position, place, 0.1f);
    carried->GetWithin<SpriteView>()->SetOrder(2000);
}

void SampleIsland::Drop()
{
    Node* thing = std::exchange(carried, nullptr);
    Place cell = CellAt(outline->node->Position().XY());
    outline->node->SetActive(false);
    if (!IsFree(cell)) cell = carriedFrom;
    At(carriedFrom).thing = nullptr;
    At(cell).thing = thing;
    thing->GetWithin<SpriteView>()->SetOrder(-10 * (cell.x + cell.y));
    Tweens::Kill(thing);
    Tweens::To(thing, Position, Vec3(PlaceOf(cell)), 0.2f).Ease(Ease::OutBack);
}

void SampleIsland::OnPinch(const Gesture& gesture)
{
    if (Pointers::IsOverInterface(gesture.place) || gesture.pinched == 0) return;
    Zoom(std::exp(-gesture.pinched / 300), gesture.place);
}

// What lies under the fingers stays there.
void SampleIsland::Zoom(float factor, Vec2 screen)
{
    Vec3 before = mapCamera->ScreenToWorld(screen);
    mapCamera->size = Clamp(mapCamera->size * factor, smallestView, largestView);
    Vec3 after = mapCamera->ScreenToWorld(screen);
    mapCamera->node->SetPosition(mapCamera->node->Position() + before - after);
}

void SampleIsland::LateUpdate()
{
    Node* eye = mapCamera->node;
    if (!panning && glide.Length() > 0.05f) {
        eye->SetPosition(eye->Position() + Vec3(glide * Time::RealDelta()));
        glide = glide * std::pow(0.02f, Time::RealDelta());
    }
    Vec3 place = eye->Position();
    eye->SetPosition({Clamp(place.x, -24, 24), Clamp(place.y, 4, 44), place.z});
    Vec2 screen = mapCamera->PixelSize();
    sea->SetScale({mapCamera->size * screen.x / screen.y, mapCamera->size, 1});
}
