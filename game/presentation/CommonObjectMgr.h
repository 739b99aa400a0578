#pragma once
#include "engine/scene/Component.h"
#include "game/core/ComponentPool.h"

class FirstLevelTip;
class SecondlevelTipUI;
class ThirdLevelTipUI;

// Holds what everybody shows over map and panels: the layers on which tips stand, their pool, and the two tips of which
// there is only one.
class CommonObjectMgr : public engine::Component {
public:
    static ComponentPool<FirstLevelTip>& FirstLevelTipPool();
    static SecondlevelTipUI* SecondLevelTip();
    static ThirdLevelTipUI* ThirdLevelTip();
    static void ClearTip();  // all of them, without their callbacks

    static engine::Node* FirstLevel_Higher();       // over the map, and as large as it
    static engine::Node* FirstLevel_ScreenSpace();  // over panels

    // ---- the scene's part
    void Bind(engine::Binder& binder) override;
    void Created() override;

    engine::Node *firstlevel_Higher = nullptr, *firstlevel_ScreenSpace = nullptr;
    SecondlevelTipUI* secondLevelTip = nullptr;
    ThirdLevelTipUI* thirdLevelTip = nullptr;
};
