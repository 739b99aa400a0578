#include "game/features/chapters/CountdownObject.h"

#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimSteps.h"

FIELDS(CountdownObject, Counter, button, timeText, sliderValue)

constexpr Color NORMAL_SLIDERVALUE_COLOR = Color::Hex(0x409261), NORMAL_TIMETEXT_COLOR = Color::Hex(0xD6AD09),
                DANGER_COLOR = Color::Hex(0xE9436A);

void CountdownObject::Created()
{
    button->click.Add(this, [this] { Event_OnClick.Raise(); });
    ChapterModel::Event_ChapterTimeChange().Add(this, [this](int32_t, int32_t) { Refresh(); });
}

void CountdownObject::Refresh()
{
    int32_t total = ChapterModel::TotalTimeCount(), left = std::max(total - ChapterModel::TimerCount(), 0);
    bool isShort = left <= 10;
    timeText->SetText(left < 60 ? Format("{0}s", left) : Format("{0}m{1}s", left / 60, left % 60));
    timeText->style = isShort ? "gold_short" : "number";  // with a white outline, because the bar is red, too
    timeText->SetColor(isShort ? DANGER_COLOR : NORMAL_TIMETEXT_COLOR);
    sliderValue->foreground->SetColor(isShort ? DANGER_COLOR : NORMAL_SLIDERVALUE_COLOR);
    sliderValue->SetValue(total ? float(left) / float(total) : 0);
    if (!isShort || !node->IsActiveInTree()) return;
    Tweens::Kill(timeText->node);
    Sequence pulse;
    AppendSteps(pulse, timeText->node, Scale, {{1.5f, 0.1f}, {1, 0.2f}});
}
