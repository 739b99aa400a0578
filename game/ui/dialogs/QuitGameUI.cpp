#include "game/ui/dialogs/QuitGameUI.h"

#include "engine/desktop/Device.h"
#include "game/tables/L10NMgr.h"

FIELDS(QuitGameUI, UIBase, title, content, yesButton, noButton, yesText, noText)

void QuitGameUI::OnCreate()
{
    constexpr int32_t quitTheGame = 30600001, quitNow = 30600002, quit = 30600003, playOn = 30600004;
    title->SetText(L10NMgr::GetText(quitTheGame));
    content->SetText(L10NMgr::GetText(quitNow));
    yesText->SetText(L10NMgr::GetText(quit));
    noText->SetText(L10NMgr::GetText(playOn));
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
    noButton->click.Add(this, [this] { Hide(); });
}
