#pragma once
#include "game/features/help/FAQItem.h"

// Shows texts of the web server: their titles in a list, and beside it the text that the player has chosen.
class FAQView : public Component {
public:
    void Created() override;

    void Show(std::vector<FAQData> texts);  // opens the first one

private:
    void Select(int32_t index);

    ListView* FIELD(titles);
    Label* FIELD(contentText);

    std::vector<FAQData> texts;
    int32_t selected = 0;
};
