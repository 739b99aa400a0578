#include "game/map/widgets/HPSlider.h"

#include "game/core/SharedTexts.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/Fight.h"

COMPONENT(HPSlider)

namespace {

const Color Player_Color = Color::Hex(0x5872E9), Enemy_Color = Color::Hex(0xAF242E);

bool IsFoe(const MapObject& target)
{
    if (target.fight) return target.fight->GetMonsterFightingCamp(target) == FightingCamp::EnemyCamp;
    return target.GetDestructType() == DestructType::DestroyedByAlly;
}

}  // namespace

Ref<HPSlider> HPSlider::Show(MapObject& target)
{
    auto* bar = Over<HPSlider>(target, "HPSlider");
    bar->slider->foreground->SetColor(IsFoe(target) ? Enemy_Color : Player_Color);
    int64_t current = target.body.CurrentHP(), total = target.body.MaxHP();
    bar->slider->SetValueWithOutAnimation(total > 0 ? float(current) / float(total) : 0);
    bar->WriteText(current, total);

    int parts = GetLineCount(total);
    for (int i = 0; i < int(bar->line.size()); i++) {
        Vec2 place(float(i + 1) / float(parts), 0.5f);
        bar->line[size_t(i)]->SetActive(i < parts - 1);
        bar->line[size_t(i)]->area->SetAnchors(place, place);
    }
    return bar;
}

void HPSlider::SetValueWithAniamtion(int64_t current, int64_t total)
{
    slider->SetValue(total > 0 ? float(current) / float(total) : 0);
    WriteText(current, total);
}

void HPSlider::WriteText(int64_t current, int64_t total)
{
    bloodText->SetText(SharedTexts::IntToString(float(current)) + "/" + SharedTexts::IntToString(float(total)));
}

// Within a frame, an attacker may end one state before it enters the next, so that nobody seems to attack. Therefore
// the bar checks for attackers only here, after all updates.
void HPSlider::Refresh()
{
    if (!object->body.NeedsHpSlider()) Hide();
}

int HPSlider::GetLineCount(int64_t total)
{
    auto parts = [total](int64_t unit) { return int((total + unit - 1) / unit); };
    if (total > 200000) return 10;
    if (total > 100000) return parts(20000);
    int64_t unit = 10;
    while (parts(unit) > 10) unit *= 10;
    return std::max(parts(unit), 1);
}
