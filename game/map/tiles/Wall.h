#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// The edge of the land: the walls that hang down into the sea, and the surf at their feet. No two look alike.
class Wall : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void SetTileIndex(int32_t tileIndex) override;
    void StandUnder(const VegetationData* ground);  // snow ends in ice, not in earth

protected:
    std::vector<engine::Drawing*> ShadedParts() const override;  // the sea stays as it is

private:
    std::vector<engine::SpriteView*> walls;  // named by their families of pictures; inland edges have none
    engine::SpriteView* surf = nullptr;
    std::vector<engine::SpriteView*> waveSides;
    engine::Node* foam = nullptr;  // swells and ebbs, which nobody would see of the shallows around it
};
