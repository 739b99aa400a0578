#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class Group;
class Label;
}  // namespace engine

// The toast that says why something cannot be done, with its sound. A new one takes the place of the old at once.
class ThirdLevelTipUI : public engine::Component {
public:
    void Show(const std::string& des);
    void Clear();

    void Bind(engine::Binder& binder) override;
    engine::Group* canvasGroup = nullptr;
    engine::Label* text = nullptr;

private:
    engine::Tween sequence;
};
