#pragma once
#include <string>

#include "engine/Names.h"

// The banner: one line that stays for two seconds. A second text takes the place of the first and its time begins anew.
class SecondlevelTipUI : public Component {
public:
    void Show(const std::string& des);
    void Clear();

    void Bind(Binder& binder) override;
    void Update() override;
    Label* text = nullptr;
    Image* plate = nullptr;  // behind the words, and as clear as they are

private:
    Tween tweenSequence;
};
