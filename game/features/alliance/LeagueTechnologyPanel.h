#pragma once
#include "engine/Names.h"

class LeagueTechnologySection;
class LeagueTechnologyUpgradePanel;

// The page on which members donate to the alliance's technologies.
class LeagueTechnologyPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

private:
    void Refresh();
    void Donate(LeagueTechnologySection& section, int32_t index);

    LeagueTechnologySection *attackSection = nullptr, *hpSection = nullptr;
    LeagueTechnologyUpgradePanel* leagueTechnologyUpgradePanel = nullptr;
};
