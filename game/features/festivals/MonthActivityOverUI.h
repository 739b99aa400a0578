#pragma once
#include "game/ui/UIBase.h"

// Tells the player that a festival is over.
class MonthActivityOverUI : public UIBase {
public:
    void OnCreate() override;

    void SetEventTemplateOverDetail(const std::string& title, const std::string& content, std::function<void()> closed);

private:
    Node* FIELD(panel);
    Label *FIELD(titleText), *FIELD(desText), *FIELD(closeButtonText);
    Button* FIELD(closeButton);
    std::function<void()> Event_Closed;
};
