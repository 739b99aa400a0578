#pragma once
#include <deque>

#include "game/ui/UIBase.h"

// Shows errors, most of them of the connection, and warnings that the island is full. Each waits until the player has
// confirmed the one before. Callers use ShowError.
class NetErrorUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnHide() override;
    bool GoBack() override { return !confirmShown && UIBase::GoBack(); }  // the action may log in again
    void Update() override;

    // Adds an error to those that wait. While eleven are waiting, further ones are dropped.
    using Action = std::function<void()>;
    void SetDetail(const std::string& title, const std::string& content, Action confirm = nullptr);
    // Like SetDetail, but without the player's id and the time.
    void SetDrageFullTipDetail(const std::string& title, const std::string& content, Action confirm);

    // Opens the panel with an error.
    static void ShowError(const std::string& title, const std::string& content, Action confirm = nullptr);

private:
    void OnConfirmButtonClick();

    Label* FIELD(titleText);
    Label* FIELD(conentText);
    Button* FIELD(confirmButton);

    struct Entry {
        std::string title, content;
        Action confirm;
    };
    std::deque<Entry> waiting;
    Action confirmShown;
    bool showNext = true;
};
