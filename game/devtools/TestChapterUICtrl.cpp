#include "game/devtools/TestChapterUICtrl.h"

#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(TestChapterUICtrl, UIBase, exitButton)

void TestChapterUICtrl::OnCreate() { exitButton->click.Add(this, &TestChapterUICtrl::OnExitButtonClick); }

void TestChapterUICtrl::OnExitButtonClick()
{
    Hide();
    UIMgr::ShowUI(UIDef::MainUI);
}
