#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a dragon that harvests. It disappears when the dragon stops, whatever the reason.
class CollectProgressbar : public ObjectWidget {
public:
    static void Show(MapObject& monster);

    void Bind(Binder& binder) override;

private:
    void Refresh() override;

    VeliskSlider* slider = nullptr;
};
