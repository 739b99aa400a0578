#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a building site while somebody works there: what it will be, how much of it is done, and a
// button for who cannot wait.
class BuildSlider : public ObjectWidget {
public:
    static Ref<BuildSlider> Show(MapObject& site);

    void Bind(Binder& binder) override;
    void OnTake() override;

private:
    void Refresh() override;

    VeliskSlider* slider = nullptr;
    Image* building = nullptr;
    Button* skipButton = nullptr;
};
