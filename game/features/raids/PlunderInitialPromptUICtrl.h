#pragma once
#include "game/ui/UIBase.h"

class EventTriggerListener;
class PlunderInitialPromptItem;

// Tells who raided the island while the player was away, and what it has cost or brought him.
class PlunderInitialPromptUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    EventTriggerListener* closeArea = nullptr;
    Node* panel = nullptr;
    Node *winImage = nullptr, *loseImage = nullptr;
    Label* sumText = nullptr;
    std::vector<PlunderInitialPromptItem*> sixPlunderList;
    Button* confirmButton = nullptr;
};
