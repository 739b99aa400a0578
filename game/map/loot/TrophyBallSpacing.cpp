#include "game/map/loot/TrophyBallSpacing.h"

#include <numbers>

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/scene/SpriteView.h"
#include "game/map/entities/MapObject.h"

using engine::Random;

namespace {

constexpr float ADJUST_TROPHY_BALL_MOVE_TIME = 0.2f;
constexpr float step = 0.2f;       // how far a ball moves before it looks around again, as a part of its width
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

// Also forgets the balls that have left the map.
Ball& FindOrAddBall(MapObject& object)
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

// The direction away from the others, of length 1; a random one if no side is freer than another.
Vec2 AwayFrom(const std::vector<const Ball*>& others, const MapObject& ball)
{
    Vec2 towards;
    for (const Ball* other : others) {
        towards += (other->object->node->WorldPosition() - ball.node->WorldPosition()).XY();
    }
    if (towards.Length() >= balanced) return -towards.Unit();
    float angle = Random::Shared().Float(0, 2 * std::numbers::pi_v<float>);
    return {std::cos(angle), std::sin(angle)};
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

void TrophyBallSpacing::AdjustTrophyBallPosition(MapObject& trophyBall)
{
    Footprint place = FootprintOf(trophyBall);
    const Vec2 before = place.centre;
    std::vector<const Ball*> others = GetOverlappingTrophyBalls(trophyBall, place);
    if (!others.empty() && place.width > 0) {
        const Vec2 stride = AwayFrom(others, trophyBall) * (place.width * step);
        while (!GetOverlappingTrophyBalls(trophyBall, place).empty()) place.centre += stride;
    }
    FindOrAddBall(trophyBall).place = place;
    if (place.centre == before) return;
    trophyBall.SlideTo(trophyBall.node->Position() + Vec3(place.centre - before), ADJUST_TROPHY_BALL_MOVE_TIME);
}
