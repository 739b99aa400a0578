#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The crosshair that closes in on an object which the player has sent a dragon to destroy.
class AttackSight : public ObjectWidget {
public:
    static void Show(MapObject& target);

private:
    void Refresh() override;
};
