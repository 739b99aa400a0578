#include "engine/core/Random.h"
#include "engine/Names.h"

// Lets the title's clouds and the pictures that festivals add drift about. There are three groups: the nearer a group
// seems, the farther its pictures drift.
class SplashScreenAnimation_Festival : public Component {
public:
    void Created() override;
    void Enabled() override;

    std::vector<Node*> FIELD(flyingObjectsFar), FIELD(flyingObjectsNear), FIELD(flyingObjectsCloset);

private:
    void PlayFlyingShake(const std::vector<Node*>& objects, float randomDistance, const std::vector<Vec2>& originPos);

    std::vector<Vec2> flyingObjectsFarOriginPos, flyingObjectsNearOriginPos, flyingObjectsClosetOriginPos;
};
COMPONENT(SplashScreenAnimation_Festival)

void SplashScreenAnimation_Festival::Created()
{
    auto remember = [](const std::vector<Node*>& objects, std::vector<Vec2>& places) {
        for (const Node* object : objects) places.push_back(object->area->Anchored());
    };
    remember(flyingObjectsFar, flyingObjectsFarOriginPos);
    remember(flyingObjectsNear, flyingObjectsNearOriginPos);
    remember(flyingObjectsCloset, flyingObjectsClosetOriginPos);
}

void SplashScreenAnimation_Festival::Enabled()
{
    PlayFlyingShake(flyingObjectsFar, 10, flyingObjectsFarOriginPos);
    PlayFlyingShake(flyingObjectsNear, 15, flyingObjectsNearOriginPos);
    PlayFlyingShake(flyingObjectsCloset, 20, flyingObjectsClosetOriginPos);
}

// All objects but the last move there and back. When the last one arrives, all of them start again.
void SplashScreenAnimation_Festival::PlayFlyingShake(const std::vector<Node*>& objects, float randomDistance,
                                                     const std::vector<Vec2>& originPos)
{
    auto& random = engine::Random::Shared();
    for (size_t i = 0; i < objects.size(); i++) {
        Tweens::Kill(objects[i]);
        Vec2 to = originPos[i] + random.InDisc() * randomDistance;
        Tween drift = Tweens::To(objects[i], Anchored, to, float(random.Int(2, 4))).Ease(Ease::Linear);
        if (i + 1 < objects.size()) {
            drift.Loops(-1, Loop::BackAndForth);
        } else {
            drift.OnComplete(this, [=, this] { PlayFlyingShake(objects, randomDistance, originPos); });
        }
    }
}
