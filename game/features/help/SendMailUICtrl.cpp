#include "game/features/help/SendMailUICtrl.h"

#include "game/core/GlobalVariable.h"
#include "game/features/help/SendMailModel.h"
#include "game/presentation/AnimMgr.h"

FIELDS(SendMailUICtrl, UIBase, mailUrlInput, mailTitleInput, mailContentInput, submitButton)

void SendMailUICtrl::OnCreate() { submitButton->click.Add(this, &SendMailUICtrl::OnSubmitButtonClick); }

void SendMailUICtrl::OnShow()
{
    UIBase::OnShow();
    letter++;
    isOnItsWay = false;
    for (InputField* input : {mailUrlInput, mailTitleInput, mailContentInput}) input->SetText("");
}

void SendMailUICtrl::OnSubmitButtonClick()
{
    constexpr int32_t writeTitleAndMessage = 30100006, hasArrivedText = 27800072;
    if (mailTitleInput->Text().empty() || mailContentInput->Text().empty()) {
        return AnimMgr::PlayThirdLevelTip(writeTitleAndMessage);
    }
    if (std::exchange(isOnItsWay, true)) return;
    // The player may have closed the form meanwhile and be writing the next letter.
    auto answered = [this, sent = letter](bool hasArrived) {
        if (sent == letter) isOnItsWay = false;
        if (!hasArrived) return;
        if (OnIsland()) AnimMgr::PlayThirdLevelTip(hasArrivedText);
        if (sent == letter && node->IsActive()) Hide();
    };
    SendMailModel::Send({mailTitleInput->Text(), mailContentInput->Text(), mailUrlInput->Text()},
                        Alive(this, answered));
}
