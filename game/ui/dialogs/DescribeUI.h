#pragma once
#include "game/ui/UIBase.h"

// The help behind a question mark: a title and a text of any length.
class DescribeUI : public UIBase {
public:
    static void Open(int32_t title, int32_t content);  // ids of texts

    void RefreshUI(std::string title, std::string content);

private:
    Label* FIELD(titleText);
    Label* FIELD(contentText);
};
