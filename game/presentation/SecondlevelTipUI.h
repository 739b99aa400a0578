#pragma once
#include <string>

#include "engine/Names.h"

// The banner at the top of the screen. Each text stays until it is read, unless a new one replaces it.
class SecondlevelTipUI : public Component {
public:
    void Show(const std::string& des);
    void Clear();

    void Update() override;
    Label* FIELD(text);
    Image* FIELD(plate);  // background of the text, with the same opacity

private:
    Tween tweenSequence;
};
