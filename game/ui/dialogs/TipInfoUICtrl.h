#pragma once
#include "game/ui/UIBase.h"

// A tip to agree to and, unless the caller hides that button, to turn down.
class TipInfoUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    bool showCancel = true;  // set it before SetDetail, for this opening alone

    // Callbacks run before the tip closes: the first when the player agrees, the other when not.
    using Callback = std::function<void()>;
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed);
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed, Callback refused,
                   int32_t yes = 29300037, int32_t no = 29300038);
    // The same two callbacks with the buttons' places changed.
    void SetPlunderWinningDetail(const std::string& titleText, const std::string& contentText, Callback agreed,
                                 Callback refused);
    void SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback agreed);

private:
    void Fill(const std::string& titleText, const std::string& contentText, int32_t closeLabel, int32_t confirmLabel);
    void Answer(Callback& callback);

    Node* background = nullptr;
    Button* closeBtn = nullptr;
    Button* confirmButton = nullptr;
    Label* confirmButtonText = nullptr;
    Label* closeText = nullptr;
    Label* title = nullptr;
    Label* describe = nullptr;

    Callback Event_Closed, Event_CloseButtonClick;
    Vec2 confirmPlace;
};
