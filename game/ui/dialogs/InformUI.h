#pragma once
#include "game/ui/UIBase.h"

// Tells the player what went wrong with the connection or a login. The title has the player's id and the text has the
// time, so that players can report the error.
class InformUI : public UIBase {
public:
    void OnCreate() override;
    void OnHide() override;
    bool GoBack() override { return !Event_Closed && UIBase::GoBack(); }  // the callback may open a web page

    // The callback runs when the player presses the button, before the notice closes. If another panel covers the
    // notice by then, the notice stays open. SetDetail without a callback keeps the one that was set before.
    using Callback = std::function<void()>;
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback closed = nullptr);
    void SetDetail(const std::string& titleText, const std::string& contentText, const std::string& buttonText,
                   Callback closed = nullptr);
    void SetTitleAndContent(const std::string& titleText, const std::string& contentText);
    // Like SetDetail, but without the player's id and the time.
    void SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback closed);

private:
    void Close();
    void ShowTitle(const std::string& text);

    Button* FIELD(closeBtn);
    Label* FIELD(closeText);
    Label* FIELD(title);
    Label* FIELD(describe);

    Callback Event_Closed;
};
