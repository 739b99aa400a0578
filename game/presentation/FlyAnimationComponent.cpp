#include "game/presentation/FlyAnimationComponent.h"

#include "engine/core/Random.h"

COMPONENT(FlyAnimationComponent)

void FlyAnimationComponent::InitData(Vec3 end, std::function<void()> callBack)
{
    startPos = node->WorldPosition();
    endPos = end;
    isRun = true;
    callback = std::move(callBack);
    time = 0;
    speed = engine::Random::Shared().Float(0.01f, 0.25f);
    timeFactor = 1;
}

void FlyAnimationComponent::Update()
{
    if (!isRun) return;
    time += Time::Delta() * timeFactor;
    timeFactor += 0.07f;
    const Vec3 place = engine::Lerp(startPos, endPos, std::min(time * speed, 1.f));
    node->SetWorldPosition(place);
    if ((endPos - place).Length() >= 0.2f) return;
    isRun = false;
    if (auto arrived = std::exchange(callback, {})) arrived();
}
