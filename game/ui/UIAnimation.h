#pragma once
#include <array>
#include <functional>
#include <memory>

#include "engine/motion/Tween.h"
#include "engine/Names.h"
#include "engine/scene/Node.h"

enum class UIAnimationEnum { Appear, Hide };
// Where a panel comes from and leaves to. Center: it grows in the middle of its parent. PlayerSet: it grows where it
// is.
enum class UIAnimationDirEnum { Center, Up, Down, Left, Right, PlayerSet };
enum class ChangeEnum { MaskAlpha, Scale, Rotation, Alpha };

// The animations with which panels open and close. A panel grows over a dark mask, which also keeps touches from what
// lies behind it, and later shrinks away again. This runs in real time, so even while the game is paused. Most panels
// only need the key `grows` in their template. An animation begins in a later frame, so settings that are chained to
// the call still apply to it:
//     PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false);
//     PlayUIAnimation(background, UIAnimationEnum::Hide).OnUIComplete([this] { Hide(); });
class UIAnimation : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Update() override;
    void Disabled() override;

    // Each call replaces all callbacks of its kind. The next animation begins without callbacks.
    UIAnimation& OnUIStart(std::function<void()> call);
    UIAnimation& OnUIUpdate(std::function<void(float)> call);  // gets the progress, from 0 to below 0.99
    UIAnimation& OnUIComplete(std::function<void()> call);     // runs before the panel is switched off
    // The lists of these callbacks, to which other code can add its own. Those of the mask stay for later animations.
    Event<> Event_Start, Event_Over, Event_MaskDown;
    Event<float> Event_Update;

    UIAnimation& SetUIDelay(float seconds);
    UIAnimation& SetUIEase(Ease ease);
    UIAnimation& SetUIEase(const Curve& curve);

    // These apply to the next animation only.
    UIAnimation& SetCurrencyTime(float seconds);  // of the whole animation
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
    // These also switch the mask on, unless SetMaskEnable has switched it off.
    UIAnimation& SetMaskSprite(std::shared_ptr<const Sprite> sprite);
    UIAnimation& SetMaskColor(const Color& color);
    UIAnimation& SetMaskClickCallBack(std::function<void()> call);  // also for later animations
    UIAnimation& SetMaskAlphaIntervalValue(float start, float over);
    UIAnimation& SetMaskAnimationTime(float seconds);
    // For a panel that takes the place of another one: the screen behind them stays dark.
    UIAnimation& DarkenAtOnce();

private:
    friend UIAnimation& PlayUIAnimation(Node* target, UIAnimationEnum state, UIAnimationDirEnum direction,
                                        float seconds, bool hasMask);
    friend void HideUIAnimation(Node* target);

    struct AnimationData {
        float animationTime;  // seconds; 0: as long as the whole animation
        float startValue, overValue;
        bool isSet = false;  // the caller has set these values for the next animation
    };

    void SetHasMask(bool on);
    void HideMask();
    void InitBeforePlay(UIAnimationEnum state, UIAnimationDirEnum direction, float seconds, bool hasMask);
    void Play();
    void KillTweens();
    bool IsOn(ChangeEnum kind) const { return switches[size_t(kind)]; }
    AnimationData& GetData(ChangeEnum kind);
    AnimationData TakeData(ChangeEnum kind, float start, float over);  // the caller's values, or else the given ones
    UIAnimation& SetInterval(ChangeEnum kind, float start, float over);
    UIAnimation& SetTime(ChangeEnum kind, float seconds);

    Tween ScaleTween();
    Tween MoveTween();
    void RotationTween();
    void AlphaTween();
    void MaskTween();
    void Complete();

    Ref<Node> maskObject;
    bool hasMask = false;
    Color maskColor{0, 0, 0, 0};
    std::shared_ptr<const Sprite> maskSprite;

    Ease useEase = Ease::Linear;
    Curve useCurve;  // unless it is empty, used instead of useEase
    float animationTime = 0.25f, delayTime = 0, timer = 0;
    bool startPlayAnimation = false;
    bool isRestarting = false;  // KillTweens is running: tweens that end now do not complete the animation
    UIAnimationEnum currentState = UIAnimationEnum::Appear;
    UIAnimationDirEnum direction = UIAnimationDirEnum::Center;

    // Indexed by ChangeEnum.
    std::array<bool, 4> switches{true, true, false, true};
    std::array<AnimationData, 4> data{{{0.25f, 0, 1}, {0, 0, 1}, {0.25f, 0, 360}, {0, 0, 1}}};

    Tween mainTween;
    std::array<Tween, 4> others;  // indexed by ChangeEnum
};

// Opens or closes a panel. Closing a panel that is already closing does nothing. With 0 seconds the panel disappears at
// once, and no callback runs. An opening panel has a mask unless SetMaskEnable has switched it off; hasMask does not
// change that.
UIAnimation& PlayUIAnimation(Node* target, UIAnimationEnum state,
                             UIAnimationDirEnum direction = UIAnimationDirEnum::Center, float seconds = 0.25f,
                             bool hasMask = true);
void HideUIAnimation(Node* target);  // hides the panel without an animation
