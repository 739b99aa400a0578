#pragma once
#include "engine/Names.h"

// The tab of one page of a window. One that is locked says so when it is tapped.
class PageTab : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(bool isOpen);
    void SetLocked(bool locked);  // the page can be opened on the island only
    void SetTitle(int32_t text);

    Event<> chosen;  // by a tap
    Button* button = nullptr;
    Image* image = nullptr;
    Label* label = nullptr;
    Node* lock = nullptr;
    Node* redPoint = nullptr;

private:
    // Set by the template.
    std::string iconName;
    int32_t title = 0, lockedText = 24700018;
    Image* icon = nullptr;
};
