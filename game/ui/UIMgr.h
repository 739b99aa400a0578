#pragma once
#include <functional>
#include <string_view>

#include "engine/Names.h"

class UIBase;

// Manages all panels: makes a panel when it is first shown, keeps it for reuse, and knows which panels are open. The
// one that was opened last is the top. The usual way to open a panel:
//     if (auto* confirm = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI)) confirm->SetContentText(text);
// Names are those of UIDef. ShowUI returns a panel that is already on top as it is, without calling OnShow, unless
// the panel is shrinking away.
class UIMgr : public Component {
public:
    static UIBase* CurrentUI();  // the top panel, null when none is open
    static bool IsMapInSight();  // whether no panel covers the map, apart from the map's own buttons
    static bool IsOpen(std::string_view name);

    static UIBase* ShowUI(std::string_view name);  // null, with a log line, when there is no such panel
    static void ShowUI(UIBase* panel);
    static void HideUI(std::string_view name);
    static void HideUI(UIBase* panel);

    static UIBase* CreateUI(std::string_view name);  // the new panel is hidden
    static void DestoryUI(std::string_view name);    // hide the panel first

    // Switches a panel off and on without closing or opening it. Switching on calls OnShow, or OnSetActiveTrue when
    // isSpecial.
    static void SetActive(std::string_view name, bool isActive, bool isSpecial);

    // Closes all panels above this one, except notices of errors and of a lost connection.
    static void BackwardToUI(std::string_view name);
    static void BackwardToUI(UIBase* panel);
    static void HideAllUI();

    // Also null when the panel is of another class.
    template <class T>
    static T* ShowUI(std::string_view name)
    {
        return dynamic_cast<T*>(ShowUI(name));
    }
    template <class T>
    static T* GetUI(std::string_view name)  // null unless the panel is open
    {
        return dynamic_cast<T*>(FindOpen(name));
    }

    static inline GameEvent<UIBase*> Event_UICreated;
    static inline GameEvent<UIBase*> Event_UIShow;
    static inline GameEvent<UIBase*> Event_UIHide;
    static inline GameEvent<UIBase*> Event_UIBecameTopCauseByOtherUIClose;  // with the panel that was closed

    // Sets a function that is called when the player presses Escape. If it returns true, nothing else happens.
    // Otherwise the window in front closes or, if there is none to close, QuitGameUI opens.
    static void SetNativeQuitDialog(std::function<bool()> show);

    // While it is on, each panel that closes also closes the archives that were opened for it. This saves memory.
    static void SetUnloadAssetWhenUIClose(bool on);

    static Camera* UICamera();
    static const Curve& AppearCurve();

    // ---- the component in the scene
    void Created() override;
    void Update() override;

    Node* FIELD(UIRoot);  // the parent of all panels
    Camera* FIELD(uiCamera);
    Curve FIELD(useCurve);  // how panels appear

private:
    friend class UIBase;
    static UIBase* FindOpen(std::string_view name);
    static UIBase* Neighbour(const UIBase* panel, int step);
    static bool HasWord(const std::string& name, std::string_view word);
};
