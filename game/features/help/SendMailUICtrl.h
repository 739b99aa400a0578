#pragma once
#include "game/ui/UIBase.h"

// The form in which the player writes to the game's support. The text stays in the form until it has arrived.
class SendMailUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void OnSubmitButtonClick();

    InputField* mailUrlInput = nullptr;
    InputField* mailTitleInput = nullptr;
    InputField* mailContentInput = nullptr;
    Button* submitButton = nullptr;
    int32_t letter = 0;  // number of the letter in the form; each opening of the form begins a new letter
    bool isOnItsWay = false;
};
