#include "game/presentation/CommonObjectMgr.h"

#include "game/presentation/FirstLevelTip.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/SecondlevelTipUI.h"
#include "game/presentation/ThirdLevelTipUI.h"

FIELDS(CommonObjectMgr, Component, firstlevel_Higher, firstlevel_ScreenSpace, secondLevelTip, thirdLevelTip,
       getObjectUI)

namespace {

struct State {
    Ref<CommonObjectMgr> instance;
    ComponentPool<FirstLevelTip> firstLevelTipPool{"FirstLevelTip"};
};
PerGame<State> S;

}  // namespace

void CommonObjectMgr::Created() { S().instance = this; }

ComponentPool<FirstLevelTip>& CommonObjectMgr::FirstLevelTipPool() { return S().firstLevelTipPool; }
SecondlevelTipUI* CommonObjectMgr::SecondLevelTip() { return S().instance->secondLevelTip; }
ThirdLevelTipUI* CommonObjectMgr::ThirdLevelTip() { return S().instance->thirdLevelTip; }
GetObjectUICtrl* CommonObjectMgr::GetObjectCtrl() { return S().instance->getObjectUI; }
Node* CommonObjectMgr::FirstLevel_Higher() { return S().instance->firstlevel_Higher; }
Node* CommonObjectMgr::FirstLevel_ScreenSpace() { return S().instance->firstlevel_ScreenSpace; }

void CommonObjectMgr::ClearTip()
{
    ThirdLevelTip()->Clear();
    SecondLevelTip()->Clear();
    GetObjectCtrl()->Clear();
    for (FirstLevelTip* tip : FirstLevelTipPool().GetOutPoolList()) tip->ClearAnimation();
}
