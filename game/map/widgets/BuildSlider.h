#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over a building site while somebody works there: what it will be, how much of it is done, and a
// button for who cannot wait.
class BuildSlider : public Component {
public:
    static Ref<BuildSlider> Show(MapObject& site);
    void Hide();

    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    VeliskSlider* slider = nullptr;
    Image* building = nullptr;
    Button* skipButton = nullptr;
    Ref<MapObject> site;
};
