#pragma once
#include <string>

#include "engine/assets/Record.h"
#include "engine/Names.h"

// A titled text from the web server: a piece of news, or a common question with its answer.
struct FAQData {
    std::string title, content;  // Chinese
    std::string title_en, content_en;

    const std::string& Title() const;
    const std::string& Content() const;
};
RECORD(FAQData, title, content, title_en, content_en)

// A row in the list of titles of a FAQView.
class FAQItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Show(const FAQData& data, bool isSelect);

    Event<int32_t> Event_Selected;  // with the row's index

private:
    Image* FIELD(bg);
    Label* FIELD(titleText);
    Button* FIELD(faqButton);
};
