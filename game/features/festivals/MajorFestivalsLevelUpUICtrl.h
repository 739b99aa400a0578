#pragma once
#include "game/features/festivals/MajorFestivalsLevelUpItem.h"
#include "game/ui/UIBase.h"

class GemBar;

// Levels of the large festival for gems.
class MajorFestivalsLevelUpUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    // Asks first whether they shall be paid for where the highest level comes before the last of them.
    static void BuyKnowingly(int32_t levels, std::function<void()> buy);

private:
    void Refresh();
    void Buy(const PassportLevelData& offer);

    std::vector<MajorFestivalsLevelUpItem*> trans;  // the offers, from the first row of the table on
    Button* closeButton = nullptr;
    Label* desText = nullptr;
    GemBar* gemBar = nullptr;
    Node* backGround = nullptr;
};
