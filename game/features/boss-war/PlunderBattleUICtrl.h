#pragma once
#include "game/ui/UIBase.h"

class LeagueBossInProgressItem;

// The screen over an arena challenge, with the dragons of both sides. It gives way to the result once that is settled.
class PlunderBattleUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Button* helpButton = nullptr;
    std::vector<LeagueBossInProgressItem*> allPlunderList, enemyList;
};
