#pragma once
#include "game/ui/UIBase.h"

// A letter from the player to whoever looks after the game. What they have written stays until it has arrived.
class SendMailUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void OnSubmitButtonClick();

    Node* background = nullptr;
    InputField* mailUrlInput = nullptr;
    InputField* mailTitleInput = nullptr;
    InputField* mailContentInput = nullptr;
    Button* closeButton = nullptr;
    Button* submitButton = nullptr;
    int32_t letter = 0;  // a new one each time the form opens
    bool isOnItsWay = false;
};
