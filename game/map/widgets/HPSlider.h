#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over somebody who is in a fight: how many hit points are left. It goes when that is over.
class HPSlider : public ObjectWidget {
public:
    static Ref<HPSlider> Show(MapObject& target);  // in the colour of friend or foe
    void SetValueWithAniamtion(int64_t current, int64_t total);

    static int GetLineCount(int64_t total);  // parts of a round number of points each, ten at most

    void Bind(Binder& binder) override;

private:
    void Refresh() override;
    void WriteText(int64_t current, int64_t total);

    VeliskSlider* slider = nullptr;
    Label* bloodText = nullptr;
    std::vector<Node*> line;
};
