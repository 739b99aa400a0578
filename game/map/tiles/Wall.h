#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// The land's edge at one cell: the walls that hang down into the sea, and the surf at their feet. Pictures are chosen
// at random.
class Wall : public MapObject {
public:
    void Created() override;
    void SetTileIndex(int32_t tileIndex) override;
    // Called when the wall has its cell: uses walls that match the ground, such as ice under snow, and lets the surf
    // swell.
    void SetGround(const VegetationData* ground);

protected:
    std::vector<engine::Drawing*> ShadedParts() const override;  // the walls, but not the sea

private:
    void AnimateSurf();

    std::vector<engine::SpriteView*> walls;  // each node is named after the sprites from which it chooses
    engine::SpriteView* FIELD(surf);
    std::vector<engine::SpriteView*> FIELD(waveSides);
    engine::Node* FIELD(foam);  // grows and shrinks, while the rest of the surf stays still
    engine::Tween surfAnimation;
};
