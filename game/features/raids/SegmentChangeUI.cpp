#include "game/features/raids/SegmentChangeUI.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(SegmentChangeUI)

namespace {

constexpr int32_t steps = 35;            // seven grades with five levels each
constexpr int32_t firstName = 30400004;  // the text for the first grade; the others follow

constexpr int32_t arrives = 1, lands = 6;  // the animations of a badge that replaces another

// How the old badge moves: for a new level or a new badge, down or up.
struct Change {
    int32_t animation, sound;
    const char* name;
};
constexpr Change changes[2][2] = {{{3, 1, "段内降级动画"}, {2, 4, "段内升级动画"}},
                                  {{4, 2, "播放降段动画"}, {5, 8, "播放升段动画"}}};

// Plays an animation once, and returns its length.
float Play(engine::Skeleton* badge, int32_t animation)
{
    return badge->Set(0, Format("Segment-{0}", animation), false).Length();
}

Label* NumeralOn(engine::Skeleton* badge) { return badge->node->Find("Image/Text")->Get<Label>(); }

void PopUp(Label* numeral)
{
    Alpha.set(*numeral, 1);
    numeral->node->SetScale(0);
    Sequence().Append(Tweens::To(numeral->node, Scale, 1.5f, 0.15f)).Append(Tweens::To(numeral->node, Scale, 1, 0.15f));
}

}  // namespace

RaidGrade RaidGrade::Of(int32_t trophies)
{
    int32_t reached = std::clamp(RaidGrades::GetDuanIndex(trophies), 1, steps) - 1;
    return {reached / 5, reached % 5 + 1};
}

std::string RaidGrade::Numeral() const
{
    constexpr const char* numerals[] = {"I", "II", "III", "IV", "V"};
    return numerals[level - 1];
}

std::string RaidGrade::Name() const { return L10NMgr::GetText(firstName + segmentIndex) + " " + Numeral(); }

bool SegmentChangeUIModel::CanPlayAnimation(int32_t before, int32_t now)
{
    if (RaidGrade::Of(before) != RaidGrade::Of(now)) return true;
    Debug::Log("段位没变化，无需播放动画");
    return false;
}

void SegmentChangeUI::Open(int32_t before, Form form)
{
    if (auto* window = UIMgr::ShowUI<SegmentChangeUI>(UIDef::SegmentChangeUI)) window->PlayGradeChange(before, form);
}

void SegmentChangeUI::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(panel, UIAnimationEnum::Appear)
        .SetMaskColor(Color::Hex(0x19202B))
        .SetMaskAlphaIntervalValue(0, 0.94f);
}

void SegmentChangeUI::OnHide()
{
    play.Stop();
    closing.Stop();
    UIBase::OnHide();
}

void SegmentChangeUI::PlayGradeChange(int32_t trophiesBefore, Form form)
{
    RaidGrade before = RaidGrade::Of(trophiesBefore), now = RaidGrade::Of(PlayerData::TrophyCount());
    bool isWeek = form == Form::Week;
    for (Node* part : {segmentH, segmentS, upText, downText}) part->SetActive(false);
    segmentC->SetActive(now > before);
    bPanel->SetActive(isWeek);
    sPanel->SetActive(!isWeek);
    sPanel->SetScale({0, 1, 1});
    Anchored.set(*segMentArea, {0, isWeek ? -21 : -68.3f});
    ShowBadge(before);
    if (isWeek) PlunderArenaUIModel::ReportWeekShown();
    play.Stop();
    closing.Stop();
    play = Run(StartPlayAnimation(trophiesBefore, PlayerData::TrophyCount(), form));
    if (!isWeek) closing = Run(CloseByItself());
}

Routine SegmentChangeUI::CloseByItself()
{
    co_await Seconds(4);
    Hide();
}

void SegmentChangeUI::ShowBadge(const RaidGrade& grade)
{
    for (size_t i = 0; i < spinData.size(); i++) spinData[i]->node->SetActive(int32_t(i) == grade.segmentIndex);
    engine::Skeleton* badge = spinData.at(size_t(grade.segmentIndex));
    auto& rise = badge->Set(0, "Segment-2", false);
    rise.SetTime(rise.Length());  // the badge rests, and the light behind it is out
    NumeralOn(badge)->SetText(grade.Numeral());
    NumeralOn(badge)->node->SetScale(1);
    Alpha.set(*NumeralOn(badge), 1);
}

Routine SegmentChangeUI::StartPlayAnimation(int32_t oldScore, int32_t tagertScore, Form form)
{
    co_await Seconds(0.8);
    Debug::LogFormat("OldScore:{0}", oldScore);
    Debug::LogFormat("tagertScore:{0}", tagertScore);
    const RaidGrade before = RaidGrade::Of(oldScore), now = RaidGrade::Of(tagertScore);
    Debug::Log(now.Numeral());
    if (before == now) {
        Debug::Log("分数变化值为零，无法播放动画");
        co_return;
    }
    const bool isUp = now > before, isNewBadge = now.segmentIndex != before.segmentIndex;
    const Change& change = changes[isNewBadge][isUp];
    Debug::Log(change.name);
    Debug::LogFormat("currentSegment:{0} name:Segment{1}", before.segmentIndex, change.animation);
    (isUp ? upText : downText)->SetActive(true);
    engine::Skeleton* badge = spinData.at(size_t(before.segmentIndex));
    float length = Play(badge, change.animation);
    Tweens::To(NumeralOn(badge), Alpha, 0, 0.3f);
    constexpr float delayTime = 0.1f;
    co_await Seconds(delayTime);
    SoundMgr::PlayPlunderRankChange(change.sound);
    float passed = delayTime;  // since the badge with the new numeral began to move
    if (isNewBadge) {
        co_await Seconds(length - passed);
        ShowBadge(now);
        badge = spinData.at(size_t(now.segmentIndex));
        Alpha.set(*NumeralOn(badge), 0);
        const int32_t animation = isUp ? arrives : lands;
        Debug::LogFormat("tagertSegment:{0} name:Segment{1}", now.segmentIndex, animation);
        length = Play(badge, animation);
        passed = 0;
    }
    if (isUp) {
        co_await Seconds(length * 0.8f - passed);
        passed = length * 0.8f;
        engine::Particles::Restart(isNewBadge ? *segmentH : *segmentS);
    }
    const float numeralTime = isUp ? 1.45f : 0.9f;
    co_await Seconds(numeralTime - passed);
    NumeralOn(badge)->SetText(now.Numeral());
    PopUp(NumeralOn(badge));
    co_await Seconds(0.3);
    if (form == Form::Raid) co_await ShowGradeBar(before, now);
}

// Shows on a bar where the player stands among all 35 levels. After a rise the bar fills up from empty; after a fall it
// sinks from the old level.
Routine SegmentChangeUI::ShowGradeBar(RaidGrade before, RaidGrade now)
{
    const bool isUp = now > before;
    const float first = isUp ? 0 : float(before.Step());
    auto show = [this, isUp, last = now.Step()](float step) {
        constexpr float barLength = 296.6f, emptyX = -294.6f;
        Anchored.x.set(*sliderImage, emptyX + step / steps * barLength);
        sliderText->SetText(Format("<color=#FFAF1AFF>{0}/</color>{1}", isUp ? last : int32_t(step), steps));
    };
    segmentDesText->SetText(now.Name());
    show(first);
    Tweens::To(sPanel, Scale, 1, 0.5f).Ease(Ease::OutExpo);
    co_await Seconds(0.5);
    Tweens::Value(this, [first] { return first; }, show, float(now.Step()), 0.2f);
}
