#pragma once
#include "game/ui/UIBase.h"

// Tells what went wrong with the connection or a login. So that players can report it, the title carries their number
// and the text the time.
class InformUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    // The callback runs when the player closes the notice, before it does. A notice that has another panel over it by
    // then stays open.
    using Callback = std::function<void()>;
    void SetDetail(const std::string& titleText, const std::string& contentText, Callback closed = nullptr);
    void SetDetail(const std::string& titleText, const std::string& contentText, const std::string& buttonText,
                   Callback closed = nullptr);
    void SetTitleAndContent(const std::string& titleText, const std::string& contentText);
    // Without number and time.
    void SetEventTemplateOverDetail(const std::string& titleText, const std::string& contentText, Callback closed);

private:
    void Close();
    void ShowTitle(const std::string& text);

    Node* background = nullptr;
    Button* closeBtn = nullptr;
    Label* closeText = nullptr;
    Label* title = nullptr;
    Label* describe = nullptr;

    Callback Event_Closed;
};
