#pragma once
#include <string>

#include "engine/assets/Record.h"
#include "engine/Names.h"

// What the web server has to say to players: a piece of news, or the answer to a common question.
struct FAQData {
    std::string title, content;  // for players who read Chinese
    std::string title_en, content_en;

    const std::string& Title() const;
    const std::string& Content() const;
};
RECORD(FAQData, title, content, title_en, content_en)

// Its title in the list beside the text.
class FAQItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(const FAQData& data, bool isSelect);

    Event<int32_t> Event_Selected;  // with the place in the list

private:
    Image* bg = nullptr;
    Label* titleText = nullptr;
    Button* faqButton = nullptr;
};
