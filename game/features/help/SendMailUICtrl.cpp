#include "game/core/GlobalVariable.h"
#include "game/features/help/SendMailModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIBase.h"

// The form in which the player writes to the game's support. The text stays in the form until it has arrived.
class SendMailUICtrl : public UIBase {
public:
    void OnCreate() override { submitButton->click.Add(this, &SendMailUICtrl::OnSubmitButtonClick); }
    void OnShow() override;

private:
    void OnSubmitButtonClick();

    InputField* FIELD(mailUrlInput);
    InputField* FIELD(mailTitleInput);
    InputField* FIELD(mailContentInput);
    Button* FIELD(submitButton);
    int32_t letter = 0;  // number of the letter in the form; each opening of the form begins a new letter
    bool isOnItsWay = false;
};
COMPONENT(SendMailUICtrl)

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
