#pragma once
#include "engine/Names.h"

class LeagueTechnologySection;
class LeagueTechnologyUpgradePanel;

// The page on which members donate to the alliance's technologies.
class LeagueTechnologyPanel : public Component {
public:
    void Created() override;
    void ShowUI();

private:
    void Refresh();
    void Donate(LeagueTechnologySection& section, int32_t index);

    LeagueTechnologySection *FIELD(attackSection), *FIELD(hpSection);
    LeagueTechnologyUpgradePanel* FIELD(leagueTechnologyUpgradePanel);
};
