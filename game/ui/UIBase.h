#pragma once
#include <string>

#include "engine/Names.h"
#include "engine/scene/BindableComponent.h"

// A panel: a window of the game, be it a whole screen or a small question. UIMgr makes it from the template of its name
// when it is first shown, and keeps it for the next time. An override that wants the panel's events raised calls the
// base.
class UIBase : public engine::BindableComponent {
public:
    void Bind(Binder& binder) override;

    virtual void Show();
    virtual void OnCreate() {}  // once, when the panel is complete but for its texts
    virtual void OnShow();      // before the caller fills the panel: the place to forget what the last one left
    virtual void OnBecameTopCauseByOtherUIClose();
    virtual void OnHide();
    virtual void OnSetActiveTrue() {}
    void Hide();
    void HideWith(Node* frame);  // once the frame has shrunk away: what close buttons do

    // Handlers live as long as the panel.
    Event<> Event_Show, Event_Hide, Event_BecameTopCauseByOtherUIClose;

    bool isLeaving = false;  // it still shrinks away
    bool isScene = false;    // has no button: the game goes on by itself after it

    const std::string& Name() const { return name; }
    const std::string& ObjectName() const;

    // Its neighbours among the open panels, null at the ends: below and above where it was last opened.
    UIBase* PreviousUI() const;
    UIBase* NextUI() const;

private:
    friend class UIMgr;

    std::string name;
};
