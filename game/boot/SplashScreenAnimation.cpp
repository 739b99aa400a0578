#include "game/boot/SplashScreenAnimation.h"

#include "engine/core/Random.h"

COMPONENT(SplashScreenAnimation)

namespace {

constexpr float distance = 25;
constexpr Vec2 aside{10, 10};

std::vector<Vec2> PlacesOf(const std::vector<Node*>& objects)
{
    std::vector<Vec2> places;
    for (const Node* object : objects) places.push_back(object->area->Anchored());
    return places;
}

Routine Flap(engine::Skeleton* bird, Seconds delay)
{
    co_await delay;
    bird->Set(0, "animation", true);
}

}  // namespace

void SplashScreenAnimation::Created()
{
    flyingObjectsOriginPos = PlacesOf(flyingObjects);
    flyingObjects1OriginPos = PlacesOf(flyingObjects1);
}

// Starts the movements whenever the title appears, because a lost connection ends all tweens.
void SplashScreenAnimation::Enabled()
{
    PlayFlyingShake(flyingObjects, flyingObjectsOriginPos);
    PlayFlyingShake(flyingObjects1, flyingObjects1OriginPos);
    for (size_t i = 0; i < birds.size(); i++) Run(Flap(birds[i], Seconds{0.4 * double(i)}));
}

// The last object takes longest. When it arrives, all of them start again.
void SplashScreenAnimation::PlayFlyingShake(const std::vector<Node*>& objects, const std::vector<Vec2>& originPos)
{
    for (size_t i = 0; i < objects.size(); i++) {
        bool isLast = i + 1 == objects.size();
        Tweens::Kill(objects[i]);
        Vec2 to = originPos[i] + engine::Random::Shared().InDisc() * distance + aside;
        Tween drift = Tweens::To(objects[i], Anchored, to, isLast ? 1.2f : 1).Ease(Ease::Linear);
        if (isLast) drift.OnComplete(this, [this, objects, originPos] { PlayFlyingShake(objects, originPos); });
    }
}
