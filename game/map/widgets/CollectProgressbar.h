#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a dragon that harvests. It disappears when the dragon stops, whatever the reason.
class CollectProgressbar : public ObjectWidget {
public:
    static void Show(MapObject& monster);

private:
    void Refresh() override;

    VeliskSlider* FIELD(slider);
};
