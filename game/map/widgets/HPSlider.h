#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over an object or dragon in a fight, with the hit points that are left. It disappears when the fight is over.
class HPSlider : public ObjectWidget {
public:
    static Ref<HPSlider> Show(MapObject& target);  // in the colour of friend or foe
    void SetValueWithAniamtion(int64_t current, int64_t total);

    static int GetLineCount(int64_t total);  // number of equal segments, ten at most

private:
    void Refresh() override;
    void WriteText(int64_t current, int64_t total);

    VeliskSlider* FIELD(slider);
    Label* FIELD(bloodText);
    std::vector<Node*> FIELD(line);
};
