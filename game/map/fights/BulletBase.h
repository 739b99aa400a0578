#pragma once
#include <optional>
#include <string_view>

#include "engine/Names.h"
#include "game/map/fights/BulletData.h"

// A shot on its way. It follows its victim wherever that goes, and hits it in the frame after it has arrived.
class BulletBase : public Component {
public:
    void SetBulletData(const BulletData& shot);  // places it, and off it flies
    void SetBulletOrder(std::string_view layer, int32_t order);
    const BulletData& Data() const { return *data; }

    void Bind(Binder& binder) override;
    void Update() override;

    // Where it comes from: 1 the shooter, turned towards the victim; 2 the shooter's middle, with its child "effect"
    // at the victim; 3 the shooter, upright; 4 the sky over the victim.
    int flight = 1;

private:
    void BulletMove();
    void Turn(Vec2 target);
    Vec3 StartAround(const MapObject& shooter, Vec2 target) const;

    std::optional<BulletData> data;
    float aside = 0;  // so that not all of them hit the same spot
};
