#pragma once
#include <optional>
#include <string_view>

#include "engine/Names.h"
#include "game/map/fights/BulletData.h"

// A shot on its way. It follows its victim, and hits it in the frame after it has arrived.
class BulletBase : public Component {
public:
    void SetBulletData(const BulletData& shot);  // puts the shot at its start, from where it flies by itself
    void SetBulletOrder(std::string_view layer, int32_t order);
    const BulletData& Data() const { return *data; }

    void Update() override;

    // Where the shot starts. Templates give the number.
    enum LaunchMode {
        FromMiddle = 1,      // beside the shooter's middle, turned towards the victim
        EffectAtVictim = 2,  // at the shooter's feet, while its child "bulletEffect" shows at the victim
        FromFeet = 3,        // beside the shooter's feet, upright
        FromSky = 4,         // in the sky above the victim
    };
    int FIELD(launchMode) = FromMiddle;

private:
    void BulletMove();
    void Turn(Vec2 target);
    Vec3 StartAround(const MapObject& shooter, Vec2 target) const;

    std::optional<BulletData> data;
    float effectOffset = 0;  // of "bulletEffect" from the victim's middle, so that not all shots hit the same spot
};
