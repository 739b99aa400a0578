#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over a monster that harvests. It goes when the monster stops, whatever the reason.
class CollectProgressbar : public Component {
public:
    static void Show(MapObject& monster);

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    VeliskSlider* slider = nullptr;
    Ref<MapObject> monster;
};
