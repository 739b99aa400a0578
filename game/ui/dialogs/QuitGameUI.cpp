#include "game/ui/dialogs/QuitGameUI.h"

#include "engine/desktop/Device.h"
#include "engine/input/Input.h"
#include "game/tables/L10NMgr.h"

FIELDS(QuitGameUI, UIBase, title, content, yesButton, noButton, yesText, noText)

void QuitGameUI::OnCreate()
{
    constexpr int32_t leaveTheIsland = 30600001, leaveNow = 30600002, leave = 30600003, stay = 30600004;
    title->SetText(L10NMgr::GetText(leaveTheIsland));
    content->SetText(L10NMgr::GetText(leaveNow));
    yesText->SetText(L10NMgr::GetText(leave));
    noText->SetText(L10NMgr::GetText(stay));
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
    noButton->click.Add(this, [this] { Hide(); });
}

void QuitGameUI::Update()
{
    if (engine::Input::WentUp(engine::Key::Enter)) yesButton->Click();
}
