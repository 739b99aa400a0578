#include "game/ui/dialogs/InformUI.h"

#include "engine/core/Date.h"
#include "engine/desktop/Device.h"
#include "game/core/PlayerData.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(InformUI)

void InformUI::OnCreate()
{
    closeBtn->click.Add(this, [this] { Close(); });
    describe->linkClicked.Add(this, [](const std::string& address) { engine::Device::OpenAddress(address); });
}

void InformUI::OnHide() { Event_Closed = nullptr; }

// Hides the ribbon behind the title when there is no title, as before a login.
void InformUI::ShowTitle(const std::string& text)
{
    title->SetText(text);
    title->node->Parent()->SetActive(!text.empty());
}

void InformUI::SetTitleAndContent(const std::string& titleText, const std::string& contentText)
{
    int32_t user = PlayerData::UserID();
    ShowTitle(user ? Format("{0}({1})", titleText, user) : titleText);
    std::string now = engine::FormatDate("yyyy-MM-dd HH:mm:ss.fff", Time::LocalMilliseconds());
    describe->SetText(now + "\n" + contentText);
}

void InformUI::SetDetail(const std::string& titleText, const std::string& contentText, Callback closed)
{
    SetDetail(titleText, contentText, L10NMgr::GetText(Words::GotIt), std::move(closed));
}

void InformUI::SetDetail(const std::string& titleText, const std::string& contentText, const std::string& buttonText,
                         Callback closed)
{
    SetTitleAndContent(titleText, contentText);
    closeText->SetText(buttonText);
    if (closed) Event_Closed = std::move(closed);
}

void InformUI::SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback closed)
{
    ShowTitle(titleText);
    describe->SetText(contentText);
    closeText->SetText(Words::GotIt);
    Event_Closed = std::move(closed);
}

void InformUI::Close()
{
    // The callback may close all panels down to the login, including this one.
    if (auto call = std::exchange(Event_Closed, nullptr)) call();
    if (!UIMgr::IsOpen(UIDef::InformUI)) return;
    // The notice stays open only if the panel that was opened last covers it.
    bool isCovered = UIDef::GetDepth(UIMgr::CurrentUI()->Name()) > UIDef::GetDepth(UIDef::InformUI);
    if (!isCovered) UIMgr::HideUI(UIDef::InformUI);
}
