#include "game/ui/dialogs/TipInfoUICtrl.h"

#include "engine/scene/Area.h"
#include "game/tables/Words.h"
#include "game/ui/UIUtil.h"

COMPONENT(TipInfoUICtrl)

constexpr int32_t okText = 25500024, cancelText = 25500025;

void TipInfoUICtrl::OnCreate()
{
    closeBtn->click.Add(this, [this] { Answer(Event_CloseButtonClick); });
    confirmButton->click.Add(this, [this] { Answer(Event_Closed); });
    confirmPlace = confirmButton->node->area->Anchored();
}

void TipInfoUICtrl::OnShow() { showCancel = true; }

void TipInfoUICtrl::OnHide() { Event_Closed = Event_CloseButtonClick = nullptr; }

void TipInfoUICtrl::SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed)
{
    Fill(titleText, contentText, cancelText, okText);
    Event_Closed = std::move(agreed);
}

void TipInfoUICtrl::SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed,
                              Callback refused)
{
    constexpr int32_t giveUpText = 29300037, fightOnText = 29300038;
    Fill(titleText, contentText, fightOnText, giveUpText);
    Event_Closed = std::move(agreed);
    Event_CloseButtonClick = std::move(refused);
}

void TipInfoUICtrl::SetPlunderWinningDetail(const std::string& titleText, const std::string& contentText,
                                            Callback agreed, Callback refused)
{
    Fill(titleText, contentText, okText, cancelText);
    Event_Closed = std::move(refused);
    Event_CloseButtonClick = std::move(agreed);
}

void TipInfoUICtrl::SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText,
                                               Callback agreed)
{
    title->SetText(titleText);
    describe->SetText(contentText);
    closeText->SetText(Words::GotIt);
    Event_Closed = std::move(agreed);
}

void TipInfoUICtrl::Fill(const std::string& titleText, const std::string& contentText, int32_t closeLabel,
                         int32_t confirmLabel)
{
    title->SetText(titleText);
    describe->SetText(contentText);
    closeText->SetText(closeLabel);
    confirmButtonText->SetText(confirmLabel);
    closeBtn->node->SetActive(showCancel);
    // All questions of this dialog are about something that cannot be undone, so the green button refuses.
    UIUtil::Paint(confirmButton, confirmButtonText, showCancel ? "blue" : "green");
    confirmButton->node->area->SetAnchored({showCancel ? confirmPlace.x : 0, confirmPlace.y});
}

void TipInfoUICtrl::Answer(Callback& callback)
{
    if (auto call = std::exchange(callback, nullptr)) call();
    Hide();
}
