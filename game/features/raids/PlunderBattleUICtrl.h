#pragma once
#include "game/ui/UIBase.h"

class LeagueBossInProgressItem;

// The panel over a duel in the arena, with the dragons of both sides. It closes when the server has settled the duel
// and the result is shown.
class PlunderBattleUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Button* helpButton = nullptr;
    std::vector<LeagueBossInProgressItem*> allPlunderList, enemyList;
};
