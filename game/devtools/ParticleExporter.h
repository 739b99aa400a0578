#pragma once
#include "engine/Names.h"

// Films an effect for use as sprites: writes each frame as a picture with transparency into a folder named after the
// effect. One camera draws it over black, the other over white; where the two differ, the effect is transparent.
//     ./play --effect Synthesis
class ParticleExporter : public Component {
public:
    void Started() override;
    void Update() override;

    bool IsFinished() const { return isFinished; }

    Node* FIELD(particle);
    Camera *FIELD(blackCamera), *FIELD(whiteCamera);
    int32_t FIELD(frameRate) = 25;
    bool FIELD(manualSetLifeTime) = false;  // record for lifeTime seconds instead of the effect's own duration
    float FIELD(lifeTime) = 0;

private:
    float LifeTimeOfEffect() const;
    Routine Capture(std::string fileName);

    float currentTime = 0, finalLifeTime = 0;
    int32_t currentIndex = 0;
    bool isFinished = false;
};
