#pragma once
#include "game/ui/UIBase.h"

// Tells the player that a festival is over.
class MonthActivityOverUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

    void SetEventTemplateOverDetail(const std::string& title, const std::string& content, std::function<void()> closed);

private:
    Node* panel = nullptr;
    Label *titleText = nullptr, *desText = nullptr, *closeButtonText = nullptr;
    Button* closeButton = nullptr;
    std::function<void()> Event_Closed;
};
