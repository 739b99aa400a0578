#pragma once
#include "engine/Names.h"

// The tab of one page of a window.
class PageTab : public Component {
public:
    void Created() override;

    void SetSelected(bool selected);
    void SetLocked(bool locked);  // shows a lock and the title in place of the button
    void SetTitle(int32_t text);

    Event<> chosen;
    Button* FIELD(button);
    Image* FIELD(icon);
    Node* FIELD(lock);
    Node* FIELD(redPoint);

private:
    // Set by the template.
    std::string FIELD(iconName);
    int32_t FIELD(title) = 0;
    Image* FIELD(image);
    Label *FIELD(label), *FIELD(lockLabel);
};
