#pragma once
#include <string>

#include "engine/Names.h"
#include "engine/scene/BindableComponent.h"

// The base class of panels: the game's windows, from a whole screen to a small question. UIMgr makes a panel from the
// template of its name when it is first shown, and keeps it for the next time. OnShow, OnHide and
// OnBecameTopCauseByOtherUIClose raise the panel's events, and OnShow begins the opening animation, unless an override
// leaves out the call of the base class.
class UIBase : public engine::BindableComponent {
public:
    virtual void Show();
    virtual void OnCreate() {}  // called once, when the panel has been made from its template
    virtual void OnShow();      // called before the caller fills the panel: clears what the last caller has set
    virtual void OnBecameTopCauseByOtherUIClose();
    virtual void OnHide();
    virtual void OnSetActiveTrue() {}
    // Called on the panel in front when the player presses Escape. Returns false if there is nothing to leave; then the
    // game asks whether to quit.
    virtual bool GoBack();
    // Presses the button that closes a window or cancels its question, unless something covers this button. Returns
    // whether there is one.
    static bool PressWayBack(const Node& window);
    void Hide();
    void ShrinkAway();           // hides the panel once the node that grew has shrunk again
    void HideWith(Node* frame);  // the same for a panel whose own code plays the opening animation

    // Keys of the template, as in grows=/background.
    Ref<Node> FIELD(grows);      // the node that grows when the panel opens
    bool FIELD(darkens) = true;  // a dark mask covers what lies behind that node

    // Handlers live as long as the panel.
    Event<> Event_Show, Event_Hide, Event_BecameTopCauseByOtherUIClose;

    bool isLeaving = false;  // the panel is still shrinking away

    const std::string& Name() const { return name; }
    const std::string& ObjectName() const;

    // The panels that were opened before and after this one, among those still open. Null if there is none.
    UIBase* PreviousUI() const;
    UIBase* NextUI() const;

private:
    friend class UIMgr;

    std::string name;
};
