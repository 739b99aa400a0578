#pragma once
#include <string>

#include "engine/Names.h"

// The banner at the top of the screen. A text stays for two seconds. A new text replaces the one that is shown, and has
// two seconds of its own.
class SecondlevelTipUI : public Component {
public:
    void Show(const std::string& des);
    void Clear();

    void Bind(Binder& binder) override;
    void Update() override;
    Label* text = nullptr;
    Image* plate = nullptr;  // behind the text, and as transparent as the text

private:
    Tween tweenSequence;
};
