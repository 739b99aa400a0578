#pragma once
#include <string_view>

#include "engine/Names.h"
#include "game/core/ComponentPool.h"

class FightingTip;
class FirstLevelTip;
class GetObjectUICtrl;
class SecondlevelTipUI;
class ThirdLevelTipUI;

// Holds what everybody shows over map and panels: the layers on which tips stand, their pool, and what there is only
// one of.
class CommonObjectMgr : public Component {
public:
    static ComponentPool<FirstLevelTip>& FirstLevelTipPool();
    static ComponentPool<FightingTip>& FightingTipPool();
    static SecondlevelTipUI* SecondLevelTip();
    static ThirdLevelTipUI* ThirdLevelTip();
    static GetObjectUICtrl* GetObjectCtrl();  // shows what the player has got
    static void ClearTip();                   // all of them, without their callbacks

    // Panels that follow once the player has seen what they got, if anything, each after the one before it was closed.
    static void AddUIToList(std::string_view uiName, std::function<void()> open = {});
    static void RemoveUIToList(std::string_view uiName);  // the first of that name

    static Node* FirstLevel_Higher();       // over the map, and as large as it
    static Node* FirstLevel_Lower();        // the same, under the signs of the things there
    static Node* FirstLevel_ScreenSpace();  // over panels

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;

    Node *firstlevel_Higher = nullptr, *firstlevel_Lower = nullptr, *firstlevel_ScreenSpace = nullptr;
    SecondlevelTipUI* secondLevelTip = nullptr;
    ThirdLevelTipUI* thirdLevelTip = nullptr;
    GetObjectUICtrl* getObjectUI = nullptr;

private:
    static void ShowFirstOfList();
    static Routine ShowUnlessBusy(float pause);
};
