#include "game/boot/panels/UrgentAnnouncementUICtrl.h"

#include "game/tables/L10NMgr.h"

FIELDS(UrgentAnnouncementUICtrl, UIBase, titleText, contentText, closeButton, closeButtonText)

void UrgentAnnouncementUICtrl::OnCreate()
{
    constexpr int32_t lookAgainText = 22900023;
    closeButtonText->SetText(L10NMgr::GetText(lookAgainText));
    closeButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}

void UrgentAnnouncementUICtrl::SetContent(const std::string& title, const std::string& content,
                                          std::function<void()> closeCallback)
{
    titleText->SetText(title);
    contentText->SetText(content);
    callback = std::move(closeCallback);
}
