#pragma once
#include <string_view>

#include "engine/Names.h"
#include "game/core/ComponentPool.h"

class FightingTip;
class FirstLevelTip;
class GetObjectUICtrl;
class SecondlevelTipUI;
class ThirdLevelTipUI;

// What the whole game uses to show messages over the map and panels: the canvases and pools of tips, the single banner
// and toast, and the popup of rewards.
class CommonObjectMgr : public Component {
public:
    static ComponentPool<FirstLevelTip>& FirstLevelTipPool();
    static ComponentPool<FightingTip>& FightingTipPool();
    static SecondlevelTipUI* SecondLevelTip();
    static ThirdLevelTipUI* ThirdLevelTip();
    static GetObjectUICtrl* GetObjectCtrl();  // the popup that shows rewards
    // Removes the popup and all tips except those of fights, without calling their callbacks, and forgets the panels of
    // AddUIToList.
    static void ClearTip();

    // A queue of panels. The first waits until no popup of rewards is open; then each opens when the one before it is
    // closed. `open` opens the panel, by default with UIMgr::ShowUI.
    static void AddUIToList(std::string_view uiName, std::function<void()> open = {});
    static void RemoveUIToList(std::string_view uiName);  // removes the first panel of that name from the queue

    // The canvases of first-level tips.
    static Node* FirstLevel_Higher();       // on the map, above the signs over map objects
    static Node* FirstLevel_Lower();        // on the map, below these signs
    static Node* FirstLevel_ScreenSpace();  // over panels

    // ---- the component in the scene
    void Created() override;

    Node *FIELD(firstlevel_Higher), *FIELD(firstlevel_Lower), *FIELD(firstlevel_ScreenSpace);
    SecondlevelTipUI* FIELD(secondLevelTip);
    ThirdLevelTipUI* FIELD(thirdLevelTip);
    GetObjectUICtrl* FIELD(getObjectUI);

private:
    static void ShowFirstOfList();
    static Routine ShowUnlessBusy();
};
