#pragma once
#include "game/map/widgets/ObjectWidget.h"

// A sight that closes in on what the player has sent a monster to destroy.
class AttackSight : public ObjectWidget {
public:
    static void Show(MapObject& target);

    void Bind(Binder& binder) override;

private:
    void Refresh() override;
};
