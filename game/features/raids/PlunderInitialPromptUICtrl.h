#pragma once
#include "game/ui/UIBase.h"

class PlunderInitialPromptItem;

// Tells the player who has raided his island while he was away, and how many trophies that has cost or brought him.
class PlunderInitialPromptUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Node* panel = nullptr;
    Node *gainImage = nullptr, *lossImage = nullptr;
    Label* trophySumText = nullptr;
    std::vector<PlunderInitialPromptItem*> sixPlunderList;
    Button* confirmButton = nullptr;
    size_t shown = 0;  // raids in the list
};
