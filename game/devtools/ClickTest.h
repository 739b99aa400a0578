#pragma once
#include <map>

#include "engine/Names.h"

// A trial of names as links in a text. The log shows which name was tapped: ./play --panel ClickTest
class ClickTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void LoadText();
    void OnHrefClick(const std::string& hrefName, int32_t id);

    Label* _text = nullptr;
    std::map<int32_t, std::vector<std::string>> dictionary;  // the fields of each line, numbered from 1
};
