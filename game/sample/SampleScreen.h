#pragma once
#include "engine/audio/Voice.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/VeliskSlider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/VeliskWrapContent.h"

// The widgets around the sample island.
class SampleScreen : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    void OpenPanel();

private:
    engine::Voice voice;
    engine::Ref<engine::Node> panel;
};

// A panel with a thousand rows and one of each widget.
class SampleUI : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Close();

    engine::ListView* rows = nullptr;
    engine::InputField* search = nullptr;
    engine::Label* chosenText = nullptr;
    engine::VeliskSlider* progress = nullptr;
    engine::DropDown* sorting = nullptr;
    engine::Node* background = nullptr;

private:
    void Fill();

    std::vector<int> shown;
};

class SampleRow : public engine::VeliskWrapContentItem {
public:
    void Bind(engine::Binder& binder) override;
    void SetData(int egg);
    void Buy();

    engine::Image* frame = nullptr;
    engine::Image* icon = nullptr;
    engine::Label* nameText = nullptr;
    engine::Label* noteText = nullptr;
    engine::Label* priceText = nullptr;

private:
    int egg = 0;
};
