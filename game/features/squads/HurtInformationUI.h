#pragma once
#include "game/ui/UIBase.h"

class HurtInformationItem;

// The report of a fight: how much damage each dragon has done, with both sides next to each other.
class HurtInformationUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Label *resultSelfText = nullptr, *resultEnemyText = nullptr;
    Node *selfLayout = nullptr, *enemyLayout = nullptr;
    HurtInformationItem *selfHurtInformationItem = nullptr, *enemyHurtInformationItem = nullptr;
    std::vector<HurtInformationItem*> selfRows, enemyRows;
};
