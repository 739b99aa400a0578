#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// The help behind a question mark: a title and as much text as it takes.
class DescribeUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void RefreshUI(std::string title, std::string content);

private:
    engine::Node* background = nullptr;
    engine::Button* closeButton = nullptr;
    engine::Label* titleText = nullptr;
    engine::Label* contentText = nullptr;
};
