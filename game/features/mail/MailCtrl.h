#pragma once
#include "game/ui/UIBase.h"

class MailContentInterface;

// The mail window: the list on the left, the opened letter on the right.
class MailCtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowMailInterface();
    void ShowWhatIsLeft();  // after letters were deleted
    void OpenMail(int32_t index);
    void RefreshUI();
    void OnDeleteCurrentMailButtonClick();
    void OnDeleteAllMailButtonClick();

    Label* titleText = nullptr;
    Node* mailInterface = nullptr;  // shown when there are letters, else emptyView
    Node* emptyView = nullptr;
    ListView* content = nullptr;
    MailContentInterface* mailContentInterface = nullptr;
    Button *recieveCurrentMailButton = nullptr, *deleteCurrentMailButton = nullptr;
    Button *recieveAllMaillButton = nullptr, *deleteAllMailButton = nullptr;

    int32_t currentSelectIndex = 0;
};
