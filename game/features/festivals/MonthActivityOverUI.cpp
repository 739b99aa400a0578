#include "game/features/festivals/MonthActivityOverUI.h"

#include "game/tables/Words.h"
#include "game/ui/UIAnimation.h"

COMPONENT(MonthActivityOverUI)

void MonthActivityOverUI::OnCreate()
{
    closeButton->click.Add(this, [this] {
        auto closed = std::exchange(Event_Closed, {});
        Hide();
        if (closed) closed();
    });
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}

void MonthActivityOverUI::SetEventTemplateOverDetail(const std::string& title, const std::string& content,
                                                     std::function<void()> closed)
{
    titleText->SetText(title);
    desText->SetText(content);
    closeButtonText->SetText(Words::GotIt);
    Event_Closed = std::move(closed);
}
