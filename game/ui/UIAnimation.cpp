#include "game/ui/UIAnimation.h"

#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "engine/ui/Pointer.h"
#include "game/audio/SoundMgr.h"
#include "game/ui/UIMgr.h"

COMPONENT(UIAnimation)

namespace {

constexpr float INIT_MASK_MAX_ALPHA = 0.86f;
constexpr float shortestDelay = 0.01f;
constexpr float fadeOutTime = 0.15f;
constexpr float maskSide = 5000;  // canvas units; larger than any screen
const Color defaultMaskColor = Color::Hex(0x19202B).WithAlpha(0);

bool ComesFromOutside(UIAnimationDirEnum direction)
{
    return direction != UIAnimationDirEnum::Center && direction != UIAnimationDirEnum::PlayerSet;
}

// The place outside the screen from which a panel comes, and to which it leaves.
Vec2 Outside(UIAnimationDirEnum direction)
{
    Vec2 away = engine::Device::ScreenSize() + Vec2{100, 100};
    switch (direction) {
        case UIAnimationDirEnum::Up:
            return {0, away.y};
        case UIAnimationDirEnum::Down:
            return {0, -away.y};
        case UIAnimationDirEnum::Left:
            return {-away.x, 0};
        case UIAnimationDirEnum::Right:
            return {away.x, 0};
        default:
            return {};
    }
}

}  // namespace

UIAnimation& PlayUIAnimation(Node* target, UIAnimationEnum state, UIAnimationDirEnum direction, float seconds,
                             bool hasMask)
{
    auto& animation = *target->GetOrAdd<UIAnimation>();
    if (seconds == 0) {
        target->SetActive(false);
    } else {
        animation.InitBeforePlay(state, direction, seconds, hasMask);
    }
    if (state == UIAnimationEnum::Hide || seconds == 0) animation.HideMask();
    return animation;
}

void HideUIAnimation(Node* target)
{
    auto& animation = *target->GetOrAdd<UIAnimation>();
    animation.currentState = UIAnimationEnum::Hide;
    target->SetActive(false);
    animation.HideMask();
}

void UIAnimation::Created()
{
    node->GetOrAdd<Group>();
    SetHasMask(true);
    HideMask();
}

// ---- the mask

void UIAnimation::SetHasMask(bool on)
{
    hasMask = on;
    if (!on || maskObject) return;
    Node* mask = node->Parent()->AddChild("Mask");
    mask->SetActive(false);
    mask->MakeArea().SetSize({maskSide, maskSide});
    mask->SetSiblingIndex(node->SiblingIndex());  // right below the target
    mask->Add<Image>()->SetColor({0, 0, 0, 0});
    mask->Add<engine::PointerEvents>()->down.Add(this, [this](const engine::Pointer&) { Event_MaskDown.Raise(); });
    maskObject = mask;
}

// When other code switches the panel off, the mask must not stay over everything else. It comes back when the panel is
// switched on again.
void UIAnimation::Disabled()
{
    if (maskObject && !node->IsActive()) maskObject->SetActive(false);
}

void UIAnimation::Enabled()
{
    if (maskObject && hasMask && IsOn(ChangeEnum::MaskAlpha)) maskObject->SetActive(true);
}

// The mask keeps its colour, so it fades in only when the panel opens for the first time.
void UIAnimation::HideMask()
{
    hasMask = false;
    if (maskObject) maskObject->SetActive(false);
}

UIAnimation& UIAnimation::SetMaskEnable(bool on)
{
    switches[size_t(ChangeEnum::MaskAlpha)] = on;
    SetHasMask(on);
    if (!on) HideMask();
    return *this;
}

UIAnimation& UIAnimation::SetMaskSprite(std::shared_ptr<const Sprite> sprite)
{
    SetHasMask(true);
    maskSprite = std::move(sprite);
    return *this;
}

UIAnimation& UIAnimation::SetMaskColor(const Color& color)
{
    SetHasMask(true);
    maskColor = color;
    return *this;
}

UIAnimation& UIAnimation::SetMaskClickCallBack(std::function<void()> call)
{
    SetHasMask(true);
    Event_MaskDown.Set(this, std::move(call));
    return *this;
}

UIAnimation& UIAnimation::SetMaskAlphaIntervalValue(float start, float over)
{
    SetHasMask(true);
    AnimationData& alpha = GetData(ChangeEnum::MaskAlpha);
    alpha.startValue = start;
    alpha.overValue = over;
    return *this;
}

UIAnimation& UIAnimation::SetMaskAnimationTime(float seconds)
{
    SetHasMask(true);
    GetData(ChangeEnum::MaskAlpha).animationTime = seconds;
    return *this;
}

UIAnimation& UIAnimation::DarkenAtOnce()
{
    maskObject->Get<Image>()->SetColor(maskColor.WithAlpha(INIT_MASK_MAX_ALPHA));
    return *this;
}

// ---- settings

UIAnimation& UIAnimation::OnUIStart(std::function<void()> call)
{
    Event_Start.Set(this, std::move(call));
    return *this;
}

UIAnimation& UIAnimation::OnUIUpdate(std::function<void(float)> call)
{
    Event_Update.Set(this, std::move(call));
    return *this;
}

UIAnimation& UIAnimation::OnUIComplete(std::function<void()> call)
{
    Event_Over.Set(this, std::move(call));
    return *this;
}

UIAnimation& UIAnimation::SetCurrencyTime(float seconds)
{
    animationTime = seconds;
    return *this;
}

UIAnimation& UIAnimation::SetUIDelay(float seconds)
{
    delayTime = std::max(seconds, shortestDelay);
    timer = 0;
    return *this;
}

UIAnimation& UIAnimation::SetUIEase(Ease ease)
{
    useEase = ease;
    useCurve = {};
    return *this;
}

UIAnimation& UIAnimation::SetUIEase(const Curve& curve)
{
    useCurve = curve;
    return *this;
}

UIAnimation& UIAnimation::SetAnimationAttribute(ChangeEnum kind, float start, float over, float seconds)
{
    SetInterval(kind, start, over);
    return SetTime(kind, seconds);
}

UIAnimation& UIAnimation::SetInterval(ChangeEnum kind, float start, float over)
{
    switches[size_t(kind)] = true;
    AnimationData& set = GetData(kind);
    set.startValue = start;
    set.overValue = over;
    return *this;
}

UIAnimation& UIAnimation::SetTime(ChangeEnum kind, float seconds)
{
    switches[size_t(kind)] = true;
    GetData(kind).animationTime = seconds;
    return *this;
}

UIAnimation::AnimationData& UIAnimation::GetData(ChangeEnum kind)
{
    AnimationData& set = data[size_t(kind)];
    set.isSet = true;
    return set;
}

UIAnimation::AnimationData UIAnimation::TakeData(ChangeEnum kind, float start, float over)
{
    AnimationData& set = data[size_t(kind)];
    if (!std::exchange(set.isSet, false)) return {animationTime, start, over};
    AnimationData taken = set;
    if (taken.animationTime == 0) taken.animationTime = animationTime;
    return taken;
}

// ---- playing

void UIAnimation::InitBeforePlay(UIAnimationEnum state, UIAnimationDirEnum from, float seconds, bool masked)
{
    SetHasMask(masked);
    animationTime = seconds;
    if (from != UIAnimationDirEnum::Center) node->SetScale(1);
    direction = from;
    if (state == UIAnimationEnum::Hide && currentState == UIAnimationEnum::Hide) return;
    startPlayAnimation = true;
    currentState = state;
    SetUIDelay(0);
    node->Get<Group>()->blocksTouches = state == UIAnimationEnum::Appear;
    if (state == UIAnimationEnum::Appear) {
        SetUIEase(UIMgr::AppearCurve());
        node->SetActive(true);
        node->SetScale(0.1f);
        node->Get<Group>()->alpha = 0;
        maskColor = defaultMaskColor;
        SetMaskAlphaIntervalValue(0, INIT_MASK_MAX_ALPHA);
        maskObject->SetActive(IsOn(ChangeEnum::MaskAlpha));  // stops touches even before the animation begins
    }
    KillTweens();
    Event_Start.Clear();
    Event_Over.Clear();
    Event_Update.Clear();
}

void UIAnimation::KillTweens()
{
    isRestarting = true;
    mainTween.Kill();
    for (Tween& tween : others) tween.Kill();
    isRestarting = false;
}

void UIAnimation::Update()
{
    if (startPlayAnimation) {
        timer += Time::RealDelta();
        if (timer < delayTime) return;
        startPlayAnimation = false;
        Play();
    }
    if (!mainTween.Running()) return;
    float progress = mainTween.Elapsed() / mainTween.Duration();
    if (progress < 0.99f) Event_Update.Raise(progress);
}

void UIAnimation::Play()
{
    bool appears = currentState == UIAnimationEnum::Appear;
    appears ? SoundMgr::PlayUIOpen() : SoundMgr::PlayUIClose();
    KillTweens();
    if (appears) {
        node->SetAngles({});
        if (direction != UIAnimationDirEnum::PlayerSet) node->area->SetAnchored(Outside(direction));
    }
    if (ComesFromOutside(direction)) {
        // A panel that slides also changes its size: the first time, and whenever the caller has set how.
        if (std::exchange(switches[size_t(ChangeEnum::Scale)], false)) {
            others[size_t(ChangeEnum::Scale)] = ScaleTween();
        }
        mainTween = MoveTween();
    } else {
        mainTween = ScaleTween();
    }
    if (useCurve.Empty()) {
        mainTween.Ease(useEase);
    } else {
        mainTween.Ease(useCurve);
    }
    mainTween.OnStart(this, [this] { Event_Start.Raise(); });
    // Not OnComplete: when other code stops all tweens, the panel must not stay half open.
    mainTween.OnEnded(this, [this] {
        if (!isRestarting) Complete();
    });
    if (std::exchange(switches[size_t(ChangeEnum::Rotation)], false)) RotationTween();
    if (IsOn(ChangeEnum::Alpha)) AlphaTween();
    if (IsOn(ChangeEnum::MaskAlpha)) MaskTween();
    mainTween.RealTime();
    for (Tween& tween : others) tween.RealTime();
}

Tween UIAnimation::ScaleTween()
{
    if (currentState == UIAnimationEnum::Hide) {
        auto [seconds, from, to, set] = TakeData(ChangeEnum::Scale, 0, 0);
        bool keepsSize = from == 1;  // after SetScaleIntervalValue(1, 1)
        return Tweens::To(node, Scale, keepsSize ? 1 : 0.2f, seconds);
    }
    auto [seconds, from, to, set] = TakeData(ChangeEnum::Scale, 0.4f, 1);
    return Tweens::To(node, Scale, to, seconds).From(from);
}

Tween UIAnimation::MoveTween()
{
    node->SetScale(1);
    Vec2 end = currentState == UIAnimationEnum::Hide ? Outside(direction) : Vec2();
    bool upright = direction == UIAnimationDirEnum::Up || direction == UIAnimationDirEnum::Down;
    return upright ? Tweens::To(node, Anchored.y, end.y, animationTime)
                   : Tweens::To(node, Anchored.x, end.x, animationTime);
}

void UIAnimation::RotationTween()
{
    auto [seconds, from, to, set] = TakeData(ChangeEnum::Rotation, 0, 0);
    if (currentState == UIAnimationEnum::Appear) node->SetAngles({0, 0, from});
    others[size_t(ChangeEnum::Rotation)] = Tweens::To(node, engine::RotationMode::Full, to, seconds);
}

void UIAnimation::AlphaTween()
{
    auto* group = node->Get<Group>();
    Tween& tween = others[size_t(ChangeEnum::Alpha)];
    if (currentState == UIAnimationEnum::Hide) {
        tween = Tweens::To(group, Alpha, TakeData(ChangeEnum::Alpha, 0, 0).overValue, fadeOutTime);
    } else {
        auto [seconds, from, to, set] = TakeData(ChangeEnum::Alpha, 0, 1);
        tween = Tweens::To(group, Alpha, to, seconds).From(from);
    }
}

void UIAnimation::MaskTween()
{
    bool appears = currentState == UIAnimationEnum::Appear;
    auto [seconds, from, to, set] = TakeData(ChangeEnum::MaskAlpha, 0, appears ? INIT_MASK_MAX_ALPHA : 0);
    if (!hasMask) return HideMask();  // a closing panel has none, unless the caller has set one again
    maskObject->SetActive(true);
    auto* image = maskObject->Get<Image>();
    image->sprite = maskSprite;
    Tween& tween = others[size_t(ChangeEnum::MaskAlpha)];
    tween = Tweens::To(image, Tint, maskColor.WithAlpha(to), seconds);
    if (appears) return;
    tween.OnEnded(this, [this] {
        if (!isRestarting) HideMask();
    });
}

void UIAnimation::Complete()
{
    engine::Life life(this);
    Event_Over.Raise();
    // The callback may have destroyed the panel or opened it again.
    if (!life.Lasts() || startPlayAnimation) return;
    if (currentState == UIAnimationEnum::Hide) return node->SetActive(false);
    node->SetScale(1);
    node->Get<Group>()->alpha = 1;
}
