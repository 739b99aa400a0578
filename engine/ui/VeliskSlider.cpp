#include "engine/ui/VeliskSlider.h"

#include "engine/core/Time.h"
#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {

COMPONENT(VeliskSlider)

void VeliskSlider::Created()
{
    if (!foreground) MakeLook();
    if (!foreArea) foreArea = foreground->node->Parent();
    if (foreground->fill != Image::Fill::None && foreground->fill != Image::Fill::Clockwise) {
        constexpr Image::Fill fills[] = {Image::Fill::Right, Image::Fill::Left, Image::Fill::Up, Image::Fill::Down};
        foreground->fill = fills[size_t(direction)];
    }
    if (handleImage) {
        handleImage->node->SetParent(foreground->node);
        constexpr Vec2 ends[] = {{1, 0.5f}, {0, 0.5f}, {0.5f, 1}, {0.5f, 0}};
        handleImage->node->area->SetAnchors(ends[size_t(direction)], ends[size_t(direction)]);
        handleImage->node->area->SetAnchored({});
    }
    SetValueWithOutAnimation(value);
}

// Gives the bar the usual look: a dark groove with a bright filling.
void VeliskSlider::MakeLook()
{
    auto* back = node->GetOrAdd<Image>();
    if (!back->sprite) back->sprite = Sprites::Get("bar_back");
    const Canvas* canvas = Canvas::Of(*node);
    if (canvas && canvas->GetKind() == Canvas::Kind::World) back->catches = false;  // touches go to the thing behind
    foreArea = node->AddChild("foreArea");
    foreArea->SetFirst();  // behind the texts and pictures that the template puts on the bar
    foreArea->MakeArea().SetAnchors({0, 0}, {1, 1});
    foreArea->area->SetOffsets({5, 6}, {-5, -5});
    Node* filling = foreArea->AddChild("foreground");
    filling->MakeArea();
    foreground = filling->Add<Image>();
    foreground->sprite = Sprites::Get("bar_fill");
    foreground->SetColor(fillColor);
    foreground->catches = false;
}

// ---- values

void VeliskSlider::SetValue(float to)
{
    value = to;
    if (isInteraction) {
        SetForegroundSize(LimitPercent(to));
        Event_OnValueChanged.Raise(to);
    } else if (isDynamic) {
        CalculateAnimationTime();
    } else {
        OnAnimationCompleted();
    }
}

void VeliskSlider::SetValueWithOutAnimation(float to)
{
    value = currentValue = lastValue = to;
    SetForegroundSize(to);
}

// The part of the current bar that is filled. Exactly 1 is a full bar, not the beginning of the next one.
float VeliskSlider::LimitPercent(float percent)
{
    return percent > 1 ? percent - std::trunc(percent) : std::max(percent, 0.0f);
}

void VeliskSlider::SetForegroundSize(float percent)
{
    if (foreground->fill != Image::Fill::None) {
        foreground->amount = percent;
        return;
    }
    Vec2 min{0, 0}, max{1, 1};
    switch (direction) {
        case ScrollDirection::LeftToRight:
            max.x = percent;
            break;
        case ScrollDirection::RightToLeft:
            min.x = 1 - percent;
            break;
        case ScrollDirection::BottomToTop:
            max.y = percent;
            break;
        case ScrollDirection::TopToBottom:
            min.y = 1 - percent;
            break;
    }
    foreground->node->area->SetAnchors(min, max);
    foreground->node->area->SetOffsets({}, {});
}

void VeliskSlider::SetDirection(ScrollDirection to)
{
    direction = to;
    bool isHorizontal = to == ScrollDirection::LeftToRight || to == ScrollDirection::RightToLeft;
    node->area->SetSize(isHorizontal ? Vec2{300, 40} : Vec2{40, 300});
    SetValueWithOutAnimation(value);
}

// ---- moving to a new value

void VeliskSlider::CalculateAnimationTime()
{
    lastValue = currentValue;
    animationTime = timeType == TimeType::OnceAnimationTime ? totalTime : std::abs(value - currentValue) * totalTime;
    timer = 0;
    isPlaying = true;
}

void VeliskSlider::Update()
{
    if (!isPlaying) return;
    timer += Time::Delta();
    if (timer > animationTime || animationTime <= 0) {
        timer = 0;
        isPlaying = false;
        OnAnimationCompleted();
        Event_OnAnimationCompleted.Raise();
        return;
    }
    float now = EaseUtil::EasingMethod(timer, lastValue, value - lastValue, animationTime, easeType);
    float before = std::exchange(currentValue, now);
    SetForegroundSize(LimitPercent(now));
    if (std::trunc(now) != std::trunc(before)) Event_OnValueReachMax.Raise(now);
}

void VeliskSlider::OnAnimationCompleted()
{
    currentValue = value;
    SetForegroundSize(LimitPercent(value));
}

// ---- touches

bool VeliskSlider::Takes(Pointer::Kind kind) const
{
    return isInteraction && (kind == Pointer::Kind::Down || kind == Pointer::Kind::BeginDrag ||
                             kind == Pointer::Kind::Drag || kind == Pointer::Kind::EndDrag);
}

void VeliskSlider::OnPointer(const Pointer& pointer)
{
    Rect box = foreArea->area->Local();
    if (box.width <= 0 || box.height <= 0) return;
    Vec2 at = foreArea->ToLocal(pointer.camera->ScreenToWorld(pointer.place)).XY() - box.Min();
    const float parts[] = {at.x / box.width, 1 - at.x / box.width, at.y / box.height, 1 - at.y / box.height};
    SetValue(Clamp01(parts[size_t(direction)]));  // a finger beyond the end of the bar means the end
}

}  // namespace engine
