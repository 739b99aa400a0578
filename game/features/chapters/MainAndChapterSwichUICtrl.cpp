#include "game/features/chapters/MainAndChapterSwichUICtrl.h"

#include "engine/core/Random.h"
#include "game/core/GlobalVariable.h"
#include "game/map/MapMgr.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(MainAndChapterSwichUICtrl)

void MainAndChapterSwichUICtrl::Cover()
{
    if (!UIMgr::IsOpen(UIDef::LoginUI)) UIMgr::ShowUI(UIDef::MainAndChapterSwichUI);
}

void MainAndChapterSwichUICtrl::OnCreate()
{
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, [this] {
        if (UIMgr::IsOpen(Name())) Hide();
    });
}

void MainAndChapterSwichUICtrl::OnShow()
{
    UIBase::OnShow();
    engine::Random& random = engine::Random::Shared();
    GameState mode = GlobalVariable::GameState();
    // In these states every second hint is about raids. The state is already that of the map being loaded, so only the
    // developers' test map shows such hints.
    bool mayShowRaidHint =
        mode == GameState::LoginModel || mode == GameState::ChooseLevelMode || mode == GameState::TestChapter;
    bool isTip = !mayShowRaidHint || random.Int(0, 100) < 50;
    tipGroup->SetActive(isTip);
    plunderGroup->SetActive(!isTip);
    const TipsData* tips = TableDataMgr::GetSingleTipsData(0);
    if (!tips || tips->desList.empty()) return;
    desText->SetText(tips->desList[size_t(random.Int(0, int32_t(tips->desList.size())))]);
}
