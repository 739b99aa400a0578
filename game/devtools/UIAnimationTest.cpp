#include "game/devtools/UIAnimationTest.h"

#include "engine/core/Text.h"
#include "game/core/Debug.h"
#include "game/ui/UIAnimation.h"

FIELDS(UIAnimationTest, Component, tagertPanel, appearButton, hideButton, delayInputField, animationTimeInputField,
       maskColorAndAlpha, easeInputField, easeDerDropdown)

static float Seconds(const InputField& field, float otherwise)
{
    return float(engine::text::ToDouble(field.Text()).value_or(otherwise));
}

void UIAnimationTest::Created()
{
    easeDerDropdown->SetOptions({"Center", "Up", "Down", "Left", "Right", "PlayerSet"});
    appearButton->click.Add(this, &UIAnimationTest::OnAppearButtonClick);
    hideButton->click.Add(this, &UIAnimationTest::OnHideButtonClick);
}

void UIAnimationTest::OnAppearButtonClick()
{
    auto direction = UIAnimationDirEnum(easeDerDropdown->Value());
    Color mask = maskColorAndAlpha->GetColor();
    UIAnimation& play =
        PlayUIAnimation(tagertPanel, UIAnimationEnum::Appear, direction, Seconds(*animationTimeInputField, 0.25f));
    play.OnUIUpdate([](float progress) { Debug::LogFormat("Update:{0}", progress); })
        .SetUIDelay(Seconds(*delayInputField, 0))
        .SetMaskColor(mask)
        .SetMaskAlphaIntervalValue(0, mask.a);
    Ease ease{};
    Curve curve;
    const std::string& way = easeInputField->Text();
    if (ReadField(way, ease)) {
        play.SetUIEase(ease);
    } else if (ReadField(way, curve)) {
        play.SetUIEase(curve);
    }
}

void UIAnimationTest::OnHideButtonClick()
{
    PlayUIAnimation(tagertPanel, UIAnimationEnum::Hide, UIAnimationDirEnum(easeDerDropdown->Value()))
        .OnUIStart([] { Debug::Log("ToStart"); })
        .OnUIComplete([] { Debug::Log("OnComplete"); });
}
