#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a monster that harvests. It goes when the monster stops, whatever the reason.
class CollectProgressbar : public ObjectWidget {
public:
    static void Show(MapObject& monster);

    void Bind(Binder& binder) override;

private:
    void Refresh() override;

    VeliskSlider* slider = nullptr;
};
