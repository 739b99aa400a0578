#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// The screen over map 900, the developers' test map, which belongs to no chapter. Showing it builds that map (see
// ScreenMaps).
class TestChapterUICtrl : public UIBase {
public:
    void OnCreate() override { exitButton->click.Add(this, &TestChapterUICtrl::OnExitButtonClick); }

private:
    void OnExitButtonClick();

    Button* FIELD(exitButton);
};
COMPONENT(TestChapterUICtrl)

void TestChapterUICtrl::OnExitButtonClick()
{
    Hide();
    UIMgr::ShowUI(UIDef::MainUI);
}
