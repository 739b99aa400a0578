#pragma once
#include "engine/Names.h"

// The tab of one page of a window.
class PageTab : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetSelected(bool selected);
    void SetLocked(bool locked);  // shows a lock and the title in place of the button
    void SetTitle(int32_t text);

    Event<> chosen;
    Button* button = nullptr;
    Image* icon = nullptr;
    Node* lock = nullptr;
    Node* redPoint = nullptr;

private:
    // Set by the template.
    std::string iconName;
    int32_t title = 0;
    Image* image = nullptr;
    Label *label = nullptr, *lockLabel = nullptr;
};
