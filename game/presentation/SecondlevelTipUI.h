#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

// The banner: one line that stays for two seconds. A second text takes the place of the first and its time begins anew.
class SecondlevelTipUI : public engine::Component {
public:
    void Show(const std::string& des);
    void Clear();

    void Bind(engine::Binder& binder) override;
    engine::Label* text = nullptr;

private:
    engine::Tween tweenSequence;
};
