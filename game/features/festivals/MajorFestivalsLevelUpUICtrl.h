#pragma once
#include "game/ui/UIBase.h"

class GemBar;
class MajorFestivalsLevelUpItem;
struct PassportLevelData;

// Sells levels of the large festival for gems.
class MajorFestivalsLevelUpUICtrl : public UIBase {
public:
    static void Open();  // on the highest level, a tip says so instead

    void OnCreate() override;
    void OnShow() override;

private:
    void Refresh();
    void Buy(const PassportLevelData& offer);

    std::vector<MajorFestivalsLevelUpItem*> FIELD(trans);  // the offers, in the order of the table's rows
    GemBar* FIELD(gemBar);
};
