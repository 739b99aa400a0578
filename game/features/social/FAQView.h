#pragma once
#include "game/features/social/FAQItem.h"

// Texts of the web server: their titles in a list, and beside it the one that the player has chosen.
class FAQView : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(std::vector<FAQData> texts);  // begins with the first

private:
    void Select(int32_t index);

    ListView* titles = nullptr;
    Label* contentText = nullptr;

    std::vector<FAQData> texts;
    int32_t selected = 0;
};
