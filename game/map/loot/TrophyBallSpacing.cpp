#include "game/map/loot/TrophyBallSpacing.h"

#include <numbers>

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SpriteView.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"

using namespace engine;

namespace {

constexpr float ADJUST_TROPHY_BALL_MOVE_TIME = 0.2f;
constexpr float step = 0.2f;       // distance between two places that are tried, as a part of the ball's width
constexpr float balanced = 0.01f;  // if the sum of the vectors to the other balls is shorter, no side is freer

// The circle that a ball covers, or will cover once it has arrived.
struct Footprint {
    Vec2 centre;
    float width = 0;
};

struct Ball {
    Ref<MapObject> object;
    Footprint place;
};

struct State {
    std::vector<Ball> balls;
};
PerGame<State> S;

Footprint FootprintOf(const MapObject& ball)
{
    const Node* body = ball.EntityNode();
    const auto* picture = body ? body->Get<SpriteView>() : nullptr;
    if (!picture) return {ball.node->WorldPosition().XY(), 0};
    Rect bounds = picture->LocalBounds();
    return {ball.node->WorldPosition().XY() + body->Position().XY() + bounds.Middle(), bounds.Size().x};
}

Ball& Entry(MapObject& object)
{
    std::vector<Ball>& balls = S().balls;
    std::erase_if(balls, [](const Ball& one) { return !one.object; });
    auto known = std::find_if(balls.begin(), balls.end(), [&](const Ball& one) { return one.object.Get() == &object; });
    return known != balls.end() ? *known : balls.emplace_back(Ball{&object, {}});
}

std::vector<const Ball*> GetOverlappingTrophyBalls(const MapObject& object, const Footprint& place)
{
    std::vector<const Ball*> others;
    for (const Ball& other : S().balls) {
        if (!other.object || other.object.Get() == &object) continue;
        float distance = (other.place.centre - place.centre).Length();
        if (distance < (other.place.width + place.width) / 2) others.push_back(&other);
    }
    return others;
}

// The direction away from the others, as an angle in radians; a random one if no side is freer than another.
float AwayFrom(const std::vector<const Ball*>& others, Vec2 centre)
{
    Vec2 towards;
    for (const Ball* other : others) towards += other->place.centre - centre;
    if (towards.Length() < balanced) return Random::Shared().Float(0, 2 * std::numbers::pi_v<float>);
    return std::atan2(-towards.y, -towards.x);
}

bool IsOpenLand(const MapGrid* cell) { return cell && cell->Status() != MapGridState::Locked; }

// Whether the player can see and tap a ball at this place. It must not lie under clouds, nor so far out at sea that the
// camera cannot go there.
bool IsInReach(Vec2 place)
{
    Point below = MapCells::GetPointByWorldPos(Vec3(place));
    const MapGrid* cell = MapCells::GetMapGridData(below);
    if (cell && cell->sealLock) return false;
    return IsOpenLand(cell) || std::ranges::any_of(Point::neighbour, [below](Point beside) {
               return IsOpenLand(MapCells::GetMapGridData(below + beside));
           });
}

Vec2 NearestInReach(Vec2 place)
{
    Vec2 nearest = place;
    float shortest = std::numeric_limits<float>::max();
    if (IsInReach(place)) return place;
    for (const MapGrid* cell : MapCells::MapGrids()) {
        Vec2 middle = MapCells::GetWorldPosByPointCenter(cell->point).XY();
        float way = (middle - place).Length();
        if (!IsOpenLand(cell) || way >= shortest) continue;
        shortest = way;
        nearest = middle;
    }
    return nearest;
}

// The nearest free place for a ball: straight away from the others or, if that leads out of reach, in another
// direction. If no direction has room, balls lie on top of each other.
Vec2 FreePlace(const MapObject& ball, const Footprint& place)
{
    constexpr int ways = 12;
    constexpr float turn = 2.4f;  // angle between two directions that are tried, in radians; none is tried twice
    std::vector<const Ball*> others = GetOverlappingTrophyBalls(ball, place);
    if (others.empty() || place.width <= 0) return place.centre;
    float angle = AwayFrom(others, place.centre);
    for (int i = 0; i < ways; i++, angle += turn) {
        Footprint free = place;
        Vec2 stride = Vec2(std::cos(angle), std::sin(angle)) * (place.width * step);
        do {
            free.centre += stride;
        } while (IsInReach(free.centre) && !GetOverlappingTrophyBalls(ball, free).empty());
        if (IsInReach(free.centre)) return free.centre;
    }
    return NearestInReach(place.centre + Random::Shared().InDisc() * place.width);
}

}  // namespace

std::vector<MapObject*> TrophyBallSpacing::AllTrophyBallList()
{
    std::vector<MapObject*> all;
    for (const Ball& ball : S().balls) {
        if (ball.object) all.push_back(ball.object.Get());
    }
    return all;
}

void TrophyBallSpacing::AdjustTrophyBallPosition(MapObject& ball)
{
    Footprint place = FootprintOf(ball);
    Ball& entry = Entry(ball);
    Vec2 before = place.centre;
    place.centre = NearestInReach(before);
    place.centre = FreePlace(ball, place);
    entry.place = place;
    if (place.centre == before) return;
    Vec3 target = ball.node->Position() + Vec3(place.centre - before);
    Tweens::To(ball.node, Position, target, ADJUST_TROPHY_BALL_MOVE_TIME);
}
