#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// A tip to agree to and, unless the caller hides that button, to turn down.
class TipInfoUICtrl : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    bool showCancel = true;  // set it before SetDetail, for this opening alone

    // Callbacks run before the tip closes: the first when the player agrees, the other when not.
    using Callback = std::function<void()>;
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed);
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed, Callback refused);
    // The same two callbacks with the buttons' places changed.
    void SetPlunderWinningDetail(const std::string& titleText, const std::string& contentText, Callback agreed,
                                 Callback refused);
    void SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback agreed);

private:
    void Fill(const std::string& titleText, const std::string& contentText, int32_t closeLabel, int32_t confirmLabel);
    void Answer(Callback& callback);

    engine::Node* background = nullptr;
    engine::Button* closeBtn = nullptr;
    engine::Button* confirmButton = nullptr;
    engine::Label* confirmButtonText = nullptr;
    engine::Label* closeText = nullptr;
    engine::Label* title = nullptr;
    engine::Label* describe = nullptr;

    Callback Event_Closed, Event_CloseButtonClick;
    engine::Vec2 confirmPlace;
};
