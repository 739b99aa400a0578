#include "game/boot/panels/UrgentAnnouncementUICtrl.h"

#include "engine/scene/Area.h"

COMPONENT(UrgentAnnouncementUICtrl)

void UrgentAnnouncementUICtrl::OnCreate()
{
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
    // The view is no higher than the text, so that a short text stands in the middle. A long one can be scrolled.
    constexpr float mostHeight = 316;
    view->area->SetSize({view->area->Size().x, std::min(contentText->PreferredSize().y, mostHeight)});
    callback = std::move(closeCallback);
}
