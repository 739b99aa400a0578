#pragma once
#include "engine/Names.h"

// The tab of one page of a window. A tap on a locked tab says why the page is locked.
class PageTab : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(bool isOpen);
    void SetLocked(bool locked);
    void SetTitle(int32_t text);

    Event<> chosen;  // the player has tapped the tab, and it is not locked
    Button* button = nullptr;
    Image* image = nullptr;
    Label* label = nullptr;
    Node* lock = nullptr;
    Node* redPoint = nullptr;

private:
    // Set by the template.
    std::string iconName;
    int32_t title = 0;
    Image* icon = nullptr;
};
