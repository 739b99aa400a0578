#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over somebody who is in a fight: how many hit points are left. It goes along, and hides with its owner.
class HPSlider : public Component {
public:
    static Ref<HPSlider> Show(MapObject& target);  // in the colour of friend or foe
    void SetValueWithAniamtion(int64_t current, int64_t total);
    void Hide();

    static int GetLineCount(int64_t total);  // parts of a round number of points each, ten at most

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    void WriteText(int64_t current, int64_t total);

    VeliskSlider* slider = nullptr;
    Label* bloodText = nullptr;
    std::vector<Node*> line;
    Ref<MapObject> target;
};
