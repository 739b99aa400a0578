#include "game/features/chapters/CountdownObject.h"

#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/ui/LayerDef.h"

FIELDS(CountdownObject, Component, button, icon, timeText, sliderValue)

constexpr Color NORMAL_SLIDERVALUE_COLOR = Color::Hex(0x409261), NORMAL_TIMETEXT_COLOR = Color::Hex(0xD6AD09),
                DANGER_COLOR = Color::Hex(0xE9436A);

static void Pulse(Node* node, float scale, float out, float back)
{
    Tweens::Kill(node);
    Sequence pulse;
    pulse.Append(Tweens::To(node, Scale, scale, out)).Append(Tweens::To(node, Scale, 1, back));
}

void CountdownObject::Created()
{
    button->click.Add(this, [this] { Event_OnClick.Raise(); });
    ChapterModel::Event_ChapterTimeChange().Add(this, [this](int32_t, int32_t) { Refresh(); });
}

void CountdownObject::RefreshValueWithoutAnimation() { Refresh(); }

void CountdownObject::Refresh()
{
    int32_t total = ChapterModel::TotalTimeCount(), left = std::max(total - ChapterModel::TimerCount(), 0);
    bool isShort = left <= 10;
    timeText->SetText(left < 60 ? Format("{0}s", left) : Format("{0}m{1}s", left / 60, left % 60));
    timeText->style = isShort ? "gold_short" : "number";  // the bar is red, too
    timeText->SetColor(isShort ? DANGER_COLOR : NORMAL_TIMETEXT_COLOR);
    sliderValue->foreground->SetColor(isShort ? DANGER_COLOR : NORMAL_SLIDERVALUE_COLOR);
    sliderValue->SetValue(total ? float(left) / float(total) : 0);
    if (isShort && node->IsActiveInTree()) Pulse(timeText->node, 1.5f, 0.1f, 0.2f);
}

void CountdownObject::PlayFlyInAnimationFromUIElement(const Image& from, int32_t count)
{
    auto arrived = [this](TipFly& flying) {
        VFXMgr::RemoveTrailVFX(flying.node);
        VFXMgr::PlayGetResourceVFX(icon->node->WorldPosition(), SortingLayerDef::UI_EFFECT);
        Pulse(timeText->node, 1.3f, 0.15f, 0.15f);
    };
    AnimMgr::PlayTipFlyAnimation({.startPos = from.node->WorldPosition(),
                                  .iconName = from.sprite->name,
                                  .endPos = icon->node->WorldPosition(),
                                  .callback = Alive(this, arrived),
                                  .count = count});
}
