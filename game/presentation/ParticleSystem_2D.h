#pragma once
#include "engine/Names.h"

// Lets copies of a picture fly out from a point on a panel, such as sparkles. They are drawn in the panel's own order,
// between its other pictures, which the engine's particles cannot do.
//     panel stars 0 0 10 10 class=ParticleSystem_2D Looping=true AutoPlay=true StartSpeed=120 Radius=300
//       img particleTemplate 0 0 30 30 off sprite=star
class ParticleSystem_2D : public Component {
public:
    enum class TimeType { Scaled, Unscaled };

    void Enabled() override;
    void Update() override;
    void Disabled() override;
    void Play();        // works once, and again only after the node was hidden
    void ShowRadius();  // for editing panels: draws circles where the pictures begin and end, and one between them

    float FIELD(Duration) = 1;  // seconds of one cycle, StartDelay included
    bool FIELD(Looping) = false;
    float FIELD(StartDelay) = 0;
    float FIELD(StartSpeed) = 5;                   // in canvas units a second; each picture is faster by up to 10
    TimeType FIELD(DeltaTime) = TimeType::Scaled;  // of the cycle; pictures always fly in scaled time
    bool FIELD(AutoPlay) = false;
    float FIELD(Radius) = 4000;        // distance from the centre at which pictures end; they start at a quarter of it
    int32_t FIELD(RateOverTime) = 30;  // pictures a second
    Node* FIELD(particleTemplate);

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
    int32_t currentParticleCount = 0;  // pictures that have started in this cycle
    bool isPlaying = false;
};
