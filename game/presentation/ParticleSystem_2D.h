#pragma once
#include "engine/Names.h"

// Lets copies of a panel's picture fly out from its middle: sparkles that sort with the panel's other pictures, which
// the engine's particles do not.
//     panel stars 0 0 10 10 class=ParticleSystem_2D Looping=true AutoPlay=true StartSpeed=120 Radius=300
//       img particleTemplate 0 0 30 30 off sprite=star
class ParticleSystem_2D : public Component {
public:
    enum class TimeType { Scaled, Unscaled };

    void Bind(Binder& binder) override;
    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void Play();        // nothing when it plays already
    void ShowRadius();  // circles where the pictures begin and end, for whoever edits the panel

    float Duration = 1;  // of a cycle in seconds, its delay included
    bool Looping = false;
    float StartDelay = 0;
    float StartSpeed = 5;  // in canvas units a second; some are up to 10 quicker
    TimeType DeltaTime = TimeType::Scaled;
    bool AutoPlay = false;
    float Radius = 4000;  // where they end; they begin at a quarter of it
    int32_t RateOverTime = 30;
    Node* particleTemplate = nullptr;

private:
    struct ParticleData {
        Node* element;
        Vec2 EndPosition;
        float Speed;
    };
    void Emit();
    void Move();

    std::vector<ParticleData> flying;
    float timer = 0;
    int32_t currentParticleCount = 0;  // in this cycle
    bool isPlaying = false;
};
