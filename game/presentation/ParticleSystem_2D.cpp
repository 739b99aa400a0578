#include "game/presentation/ParticleSystem_2D.h"

#include <numbers>

#include "engine/core/Random.h"
#include "engine/scene/LineView.h"
#include "game/presentation/ParticleSystem_2DMgr.h"

using engine::Random;

COMPONENT(ParticleSystem_2D)

void ParticleSystem_2D::Enabled()
{
    if (AutoPlay) Play();
}

void ParticleSystem_2D::Play()
{
    if (isPlaying) return;
    isPlaying = true;
    timer = 0;
    currentParticleCount = 0;
}

void ParticleSystem_2D::ShowRadius()
{
    constexpr int corners = 64;
    for (float part : {0.25f, 0.75f, 1.0f}) {
        auto* circle = node->AddChild("radius")->Add<engine::LineView>();
        circle->SetColor(Color::Hex(0xED4671));
        circle->width = 3;
        circle->closed = true;
        for (int i = 0; i < corners; i++) {
            const float turn = 2 * std::numbers::pi_v<float> * float(i) / corners;
            circle->points.push_back(Vec2{std::cos(turn), std::sin(turn)} * (part * Radius));
        }
    }
}

void ParticleSystem_2D::Disabled()
{
    isPlaying = false;
    for (const ParticleData& one : std::exchange(flying, {})) ParticleSystem_2DMgr::RecycleOneElement(one.element);
}

void ParticleSystem_2D::Update()
{
    if (!isPlaying) return;
    timer += DeltaTime == TimeType::Scaled ? Time::Delta() : Time::RealDelta();
    if (timer >= StartDelay && timer < Duration) {
        Emit();
    } else if (timer >= Duration && Looping) {
        timer = 0;
        currentParticleCount = 0;
    }
    Move();
}

// Starts at most one picture in each frame.
void ParticleSystem_2D::Emit()
{
    if (RateOverTime <= 0 || (timer - StartDelay) * float(RateOverTime) < float(currentParticleCount)) return;
    Node* element = ParticleSystem_2DMgr::GetOneElement(*particleTemplate);
    element->SetParent(node);
    element->SetScale(0.1f);
    Vec2 drawn = Random::Shared().InDisc(), way = drawn.Unit();
    Anchored.set(*element, way * (drawn.Length() + Radius / 4));
    element->SetActive(true);
    flying.push_back({element, way * (drawn.Length() + Radius), Random::Shared().Float(StartSpeed, StartSpeed + 10)});
    currentParticleCount++;
}

void ParticleSystem_2D::Move()
{
    constexpr float arrived = 0.1f;
    std::erase_if(flying, [](const ParticleData& one) {
        Vec2 place = Anchored.get(*one.element), rest = one.EndPosition - place;
        float step = std::min(one.Speed * Time::Delta(), rest.Length());
        Anchored.set(*one.element, place + rest.Unit() * step);
        if (rest.Length() - step > arrived) return false;
        ParticleSystem_2DMgr::RecycleOneElement(one.element);
        return true;
    });
}
