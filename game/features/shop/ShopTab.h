#pragma once
#include "engine/Names.h"

// The tab of one page of the shop. The page that is open has its tab in front of the panel, the others behind.
class ShopTab : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(bool isOpen);
    void SetLocked(bool locked);  // there is no such page at the moment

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
