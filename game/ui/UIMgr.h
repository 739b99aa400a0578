#pragma once
#include <functional>
#include <string_view>

#include "engine/Names.h"

class UIBase;

// All panels: makes them when they are first asked for, keeps them for reuse and knows which are open, the last one
// being the top. The usual way to open one:
//     if (auto* confirm = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI)) confirm->SetContentText(text);
// Names are those of UIDef. Panels that are already on top are returned as they are, without OnShow.
class UIMgr : public Component {
public:
    static UIBase* CurrentUI();  // the top panel, null when none is open
    static bool IsMapInSight();  // nothing lies over it but its own buttons
    static bool IsOpen(std::string_view name);

    static UIBase* ShowUI(std::string_view name);  // null, with a log line, when there is no such panel
    static void ShowUI(UIBase* panel);
    static void HideUI(std::string_view name);
    static void HideUI(UIBase* panel);

    static UIBase* CreateUI(std::string_view name);  // hidden
    static void DestoryUI(std::string_view name);    // hide it first

    // Switches a panel off and on without opening or closing it. Special: OnSetActiveTrue instead of OnShow.
    static void SetActive(std::string_view name, bool isActive, bool isSpecial);

    // Closes whatever lies above a panel.
    static void BackwardToUI(std::string_view name);
    static void BackwardToUI(UIBase* panel);
    static void HideAllUI();

    // Null when the panel is of another class, too.
    template <class T>
    static T* ShowUI(std::string_view name)
    {
        return dynamic_cast<T*>(ShowUI(name));
    }
    template <class T>
    static T* GetUI(std::string_view name)  // only among the open ones
    {
        return dynamic_cast<T*>(FindOpen(name));
    }

    static Event<UIBase*>& Event_UICreated();
    static Event<UIBase*>& Event_UIShow();
    static Event<UIBase*>& Event_UIHide();
    static Event<UIBase*>& Event_UIBecameTopCauseByOtherUIClose();  // with the panel that was closed

    // Asked when the player presses the way back: true when the system shows a question of its own.
    static void SetNativeQuitDialog(std::function<bool()> show);

    static Camera* UICamera();
    static const Curve& AppearCurve();

    // ---- the scene's part
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    Node* UIRoot = nullptr;  // under which panels stand
    Camera* uiCamera = nullptr;
    Curve useCurve;  // how panels appear

private:
    friend class UIBase;
    static UIBase* FindOpen(std::string_view name);
    static UIBase* Neighbour(const UIBase* panel, int step);
};
