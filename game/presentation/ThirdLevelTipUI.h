#pragma once
#include <string>

#include "engine/Names.h"

// The toast that says why something cannot be done, and plays the sound of an error. A new text replaces the old one at
// once.
class ThirdLevelTipUI : public Component {
public:
    void Show(const std::string& des);
    void Clear();

    Group* FIELD(canvasGroup);
    Label* FIELD(text);

private:
    Tween sequence;
};
