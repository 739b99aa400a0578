#pragma once
#include <array>
#include <functional>
#include <memory>

#include "engine/motion/Tween.h"
#include "engine/Names.h"
#include "engine/scene/Node.h"

enum class UIAnimationEnum { Appear, Hide };
// Where a panel comes from and leaves to. PlayerSet: it pops where it stands, Center in its parent's middle.
enum class UIAnimationDirEnum { Center, Up, Down, Left, Right, PlayerSet };
enum class ChangeEnum { MaskAlpha, Scale, Rotation, Alpha };

// How panels come and go: they grow out of nothing over a dark mask, which also keeps touches from what lies behind,
// and shrink away again, also while the game itself stands still. A play begins with a later frame, so what is chained
// to it still counts:
//     PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
//     PlayUIAnimation(background, UIAnimationEnum::Hide).OnUIComplete([this] { Hide(); });
class UIAnimation : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Update() override;
    void Disabled() override;

    // Each replaces the last one; a new play forgets them.
    UIAnimation& OnUIStart(std::function<void()> call);
    UIAnimation& OnUIUpdate(std::function<void(float)> call);  // from 0 to below 0.99
    UIAnimation& OnUIComplete(std::function<void()> call);     // before the target is hidden

    UIAnimation& SetUIDelay(float seconds);
    UIAnimation& SetUIEase(Ease ease);
    UIAnimation& SetUIEase(const Curve& curve);

    // For the next play alone.
    UIAnimation& SetAnimationAttribute(ChangeEnum kind, float start, float over, float seconds);
    UIAnimation& SetScaleIntervalValue(float start, float over) { return SetInterval(ChangeEnum::Scale, start, over); }
    UIAnimation& SetScaleAnimtionTime(float seconds) { return SetTime(ChangeEnum::Scale, seconds); }
    UIAnimation& SetRotationIntervalValue(float start, float over)
    {
        return SetInterval(ChangeEnum::Rotation, start, over);
    }
    UIAnimation& SetRotationAnimtionTime(float seconds) { return SetTime(ChangeEnum::Rotation, seconds); }
    UIAnimation& SetAlphaIntervalValue(float start, float over) { return SetInterval(ChangeEnum::Alpha, start, over); }
    UIAnimation& SetAlphaAnimtionTime(float seconds) { return SetTime(ChangeEnum::Alpha, seconds); }

    UIAnimation& SetMaskEnable(bool on);
    // These also switch the mask on.
    UIAnimation& SetMaskSprite(std::shared_ptr<const Sprite> sprite);
    UIAnimation& SetMaskColor(const Color& color);
    UIAnimation& SetMaskClickCallBack(std::function<void()> call);  // stays for later plays
    UIAnimation& SetMaskAlphaIntervalValue(float start, float over);
    UIAnimation& SetMaskAnimationTime(float seconds);

private:
    friend UIAnimation& PlayUIAnimation(Node* target, UIAnimationEnum state, UIAnimationDirEnum direction,
                                        float seconds, bool hasMask);
    friend void HideUIAnimation(Node* target);

    struct AnimationData {
        float animationTime;  // 0: the play's
        float startValue, overValue;
        bool isSet = false;  // by the caller, for the next play
    };

    void SetHasMask(bool on);
    void HideMask();
    void Prepare(UIAnimationEnum state, UIAnimationDirEnum direction, float seconds, bool hasMask);
    void Play();
    void KillTweens();
    bool IsOn(ChangeEnum kind) const { return switches[size_t(kind)]; }
    AnimationData& GetData(ChangeEnum kind);
    AnimationData TakeData(ChangeEnum kind, float start, float over);  // those, unless the caller set others
    UIAnimation& SetInterval(ChangeEnum kind, float start, float over);
    UIAnimation& SetTime(ChangeEnum kind, float seconds);

    Tween ScaleTween();
    Tween MoveTween();
    void RotationTween();
    void AlphaTween();
    void MaskTween();
    void Complete();

    std::function<void()> start, over, maskDown;
    std::function<void(float)> update;

    Ref<Node> maskObject;
    bool hasMask = false;
    Color maskColor{0, 0, 0, 0};
    std::shared_ptr<const Sprite> maskSprite;

    Ease useEase = Ease::Linear;
    Curve useCurve;  // goes before the ease unless it is empty
    float animationTime = 0.25f, delayTime = 0, timer = 0;
    bool startPlayAnimation = false;
    bool isRestarting = false;  // its own animations end for others
    UIAnimationEnum currentState = UIAnimationEnum::Appear;
    UIAnimationDirEnum direction = UIAnimationDirEnum::Center;

    // By their ChangeEnum.
    std::array<bool, 4> switches{true, true, false, true};
    std::array<AnimationData, 4> data{{{0.25f, 0, 1}, {0, 0, 1}, {0.25f, 0, 360}, {0, 0, 1}}};

    Tween mainTween;
    std::array<Tween, 4> others;  // by their ChangeEnum
};

// Nothing happens when a panel is to hide that already does. Without any time it is gone at once, and nobody is called.
UIAnimation& PlayUIAnimation(Node* target, UIAnimationEnum state,
                             UIAnimationDirEnum direction = UIAnimationDirEnum::Center, float seconds = 0.25f,
                             bool hasMask = true);
void HideUIAnimation(Node* target);  // at once
