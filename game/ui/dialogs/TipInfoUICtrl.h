#pragma once
#include "game/ui/UIBase.h"

// A message with a button to agree and another one to refuse, which the caller can hide.
class TipInfoUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    bool GoBack() override { return Hide(), true; }  // answers nothing, because a refusal may have consequences, too

    bool showCancel = true;  // set it after opening the panel and before SetDetail

    // `agreed` or `refused` runs before the panel closes.
    using Callback = std::function<void()>;
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed);
    // Asks about a raid that was cut off: the buttons say "Give up" and "Fight on".
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback agreed, Callback refused);
    // Like SetDetail, but the two buttons have changed places.
    void SetPlunderWinningDetail(const std::string& titleText, const std::string& contentText, Callback agreed,
                                 Callback refused);
    // Leaves the text of the button to agree as it is, and writes "Got it" on the other one.
    void SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback agreed);

private:
    void Fill(const std::string& titleText, const std::string& contentText, int32_t closeLabel, int32_t confirmLabel);
    void Answer(Callback& callback);

    Button* FIELD(closeBtn);
    Button* FIELD(confirmButton);
    Label* FIELD(confirmButtonText);
    Label* FIELD(closeText);
    Label* FIELD(title);
    Label* FIELD(describe);

    Callback Event_Closed;            // runs when confirmButton is tapped
    Callback Event_CloseButtonClick;  // runs when closeBtn is tapped
    Vec2 confirmPlace;
};
