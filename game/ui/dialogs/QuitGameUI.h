#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// Asks whether to leave the game. The way back opens and closes it.
class QuitGameUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    engine::Node* background = nullptr;
    engine::Label* title = nullptr;
    engine::Label* content = nullptr;
    engine::Button* yesButton = nullptr;
    engine::Button* noButton = nullptr;
    engine::Label* yesText = nullptr;
    engine::Label* noText = nullptr;
};
