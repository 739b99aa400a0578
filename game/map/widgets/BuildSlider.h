#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a building site while dragons work there. Shows the future building and how much of it is done, and has
// a button that offers to finish it for gems.
class BuildSlider : public ObjectWidget {
public:
    static Ref<BuildSlider> Show(MapObject& site);

    void OnTake() override;

private:
    void Refresh() override;

    VeliskSlider* FIELD(slider);
    Image* FIELD(building);
    Button* FIELD(skipButton);
};
