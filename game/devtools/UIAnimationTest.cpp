#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/ui/UIAnimation.h"

// A trial of the animations with which panels appear and disappear: ./play --panel UIAnimationTest
class UIAnimationTest : public Component {
public:
    void Created() override;

private:
    void OnAppearButtonClick();
    void OnHideButtonClick();

    Node* FIELD(tagertPanel);
    Button *FIELD(appearButton), *FIELD(hideButton);
    InputField *FIELD(delayInputField), *FIELD(animationTimeInputField);
    Image* FIELD(maskColorAndAlpha);  // the mask gets the colour of this image
    std::shared_ptr<const Sprite> FIELD(maskSprite);
    DropDown *FIELD(easeDropdown), *FIELD(easeDerDropdown);
    Toggle *FIELD(easeToggle), *FIELD(curveToggle);  // when both are on, the curve is used
    Curve FIELD(curve);
};
COMPONENT(UIAnimationTest)

static float Seconds(const InputField& field, float otherwise)
{
    return float(engine::text::ToDouble(field.Text()).value_or(otherwise));
}

void UIAnimationTest::Created()
{
    std::vector<std::string> enumList;
    for (std::string_view name : engine::EaseNames()) enumList.emplace_back(name);
    easeDropdown->SetOptions(std::move(enumList));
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
        .SetMaskAlphaIntervalValue(0, mask.a)
        .SetMaskSprite(maskSprite)
        .SetAnimationAttribute(ChangeEnum::Rotation, 180, 360, 0.42f)
        .SetAnimationAttribute(ChangeEnum::Scale, 0.5f, 1.1f, 0.42f);
    if (easeToggle->IsChosen()) play.SetUIEase(Ease(easeDropdown->Value()));
    if (curveToggle->IsChosen()) play.SetUIEase(curve);
}

void UIAnimationTest::OnHideButtonClick()
{
    PlayUIAnimation(tagertPanel, UIAnimationEnum::Hide, UIAnimationDirEnum(easeDerDropdown->Value()))
        .OnUIStart([] { Debug::Log("ToStart"); })
        .OnUIComplete([] { Debug::Log("OnComplete"); });
}
