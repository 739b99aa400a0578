#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// Two lines of advice for new players.
class DescriptionWindowUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override {}

    engine::Event<> Event_OnOkButtonClick;

private:
    engine::Node* panel = nullptr;
    engine::Label* titleText = nullptr;
    engine::Label* desOneText = nullptr;
    engine::Label* desTwoText = nullptr;
    engine::Button* okButton = nullptr;
    engine::Label* okText = nullptr;
};
