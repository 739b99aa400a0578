#pragma once
#include "engine/Names.h"

struct PassportLevelData;

// An offer of some levels of the large festival for gems.
class MajorFestivalsLevelUpItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(const PassportLevelData* offer);
    void Refresh();

    Event<const PassportLevelData&> Event_BuyLevelUpButtonClick;

private:
    Button* BuyButton = nullptr;
    Image* badge = nullptr;
    Label *DesText = nullptr, *LevelText = nullptr, *DiamondText = nullptr, *discountDiamondText = nullptr;

    const PassportLevelData* data = nullptr;
};
