#pragma once
#include "engine/Names.h"
#include "game/features/squads/HurtInformationModel.h"

class CommonItemFrame;

// A row in the report of a fight: a dragon, and the damage it has done as a bar that grows.
class HurtInformationItem : public Component {
public:
    void Created() override;
    void Show(const HurtInformationModel::Entry& entry, int64_t most);  // most: the damage at which the bar is full

    // Shows the dragons of one side in these rows, hides the other rows, and writes the damage of all into `sum`.
    using Rows = std::vector<HurtInformationItem*>;
    static void ShowSide(const std::vector<HurtInformationModel::Entry>& entries, const Rows& rows, Label* sum);

private:
    CommonItemFrame* FIELD(commonItemFrame);
    Image* FIELD(selfImage);
    Label* FIELD(monsterLevelText);
    Button* FIELD(iconClick);
    Image* FIELD(typeImage);
    Label *FIELD(typeText), *FIELD(hurtValueText);
    VeliskSlider* FIELD(damageBar);
    int32_t id = 0;
};
