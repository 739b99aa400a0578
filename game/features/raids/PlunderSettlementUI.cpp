#include "game/features/raids/PlunderSettlementUI.h"

#include "engine/core/Numbers.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/SegmentChangeUI.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/PlunderRewardUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(PlunderSettlementUI)

using Model = PlunderInProgressModel;

namespace {

struct State {
    PlunderSettlementUI::OpenMode mode = PlunderSettlementUI::OpenMode::Raid;
};
PerGame<State> S;
PerGame<std::optional<int32_t>, engine::Ends::WithPlayer> missed;  // see TakeMissedChange

// One stage of the trophy bar's animation: from startValue to endValue of basevalue, the width of the grade.
struct SegmentSliderAnimation {
    int32_t startValue, endValue, basevalue;
};

int32_t NeedOf(int32_t grade)
{
    const RankData* row = TableDataMgr::GetSingleRankData(grade);
    return row ? row->needScore : 0;
}

int32_t LastGrade() { return int32_t(TableDataMgr::GetAllRankDatas().size()); }

// One stage for each grade on the way. After a fall into a lower grade, the bar fills up again from empty.
std::vector<SegmentSliderAnimation> StagesBetween(int32_t from, int32_t to)
{
    const int32_t first = RaidGrades::GetDuanIndex(from), target = RaidGrades::GetDuanIndex(to);
    const bool isFall = to < from;
    if (first >= LastGrade()) return {{from, to, NeedOf(LastGrade())}};
    std::vector<SegmentSliderAnimation> stages;
    for (int32_t grade = first; grade < LastGrade(); grade += isFall ? -1 : 1) {
        const int32_t need = NeedOf(grade), width = NeedOf(grade + 1) - need;
        const int32_t start = grade == first ? from - need : 0;
        if (grade == target) {
            stages.push_back({start, to - need, width});
            break;
        }
        stages.push_back({start, isFall ? 0 : width, width});
    }
    return stages;
}

}  // namespace

bool PlunderSettlementUI::HasWon() const { return Model::StarMount() > 0; }

void PlunderSettlementUI::OnCreate()
{
    // The window about a new grade has closed.
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::SegmentChangeUI) ShowGrade(PlayerData::TrophyCount());
    });
    returnPlunderButton->click.Add(this, [this] {
        if (prohibitTip) return;
        if (play.Running()) missed() = Model::TrophiesBefore();
        Hide();
        Event_ReturnPlunderUIButtonClick().Raise(S().mode);
    });
    rewardButton->click.Add(this, [this] {
        if (!prohibitTip) PlunderRewardUI::Open(Words::Loot, Model::AllCollectData());
    });
    showHurtMsgButton->click.Add(this, [this] {
        if (prohibitTip) return;
        UIMgr::ShowUI(UIDef::HurtInformationUI);
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_OVER_HURT_STATISTICS);
    });
    // Each "shoot" of the animation starts the next two effects.
    winAnimation->happened.Add(this, [this](const std::string&) {
        for (size_t end = particlePlayIndex + 2; particlePlayIndex < end; particlePlayIndex++) {
            if (particlePlayIndex < winParticles.size()) engine::Particles::Restart(*winParticles[particlePlayIndex]);
        }
    });
}

void PlunderSettlementUI::Open(OpenMode mode)
{
    S().mode = mode;
    UIMgr::ShowUI(UIDef::PlunderSettlementUI);
}

std::optional<int32_t> PlunderSettlementUI::TakeMissedChange() { return std::exchange(missed(), {}); }

void PlunderSettlementUI::OnHide()
{
    play.Stop();
    bar.Stop();
    Tweens::Kill(this);
    UIBase::OnHide();
}

void PlunderSettlementUI::OnShow()
{
    UIBase::OnShow();
    prohibitTip = true;
    particlePlayIndex = 0;
    ReportResult();
    ShowResult();
    for (const auto* effects : {&injection, &winParticles, &firepartical, &threePartical}) {
        for (Node* effect : *effects) effect->SetActive(false);
    }
    for (Image* star : starImageList) star->node->SetActive(false);
    for (Node* part : {background, segmentArea, winAnimation->node, loseAnimation->node}) part->SetActive(false);
    for (Group* part : {starFail, upBG, returnPlunderUIButton, segmentDelImage}) part->alpha = 0;
    for (Node* part : {trophyImage->node, rewardButton->node, returnPlunderUIButton->node, streakResultText->node,
                       streakTrophyMountText->node}) {
        part->SetScale(0);
    }
    for (size_t i = 0; i < firepartical.size(); i++) {
        const bool isForVictory = i < 2;  // the others are for a defeat
        if (isForVictory == HasWon()) engine::Particles::Restart(*firepartical[i]);
    }
    for (Node* effect : injection) effect->SetActive(HasWon());
    showHurtMsgButton->node->SetActive(HurtInformationModel::CanShow());
    PlayUIAnimation(mask, UIAnimationEnum::Appear).SetMaskAlphaIntervalValue(0, 0.9f);
    play = Run(PlayResult());
}

void PlunderSettlementUI::ShowResult()
{
    bool won = HasWon();
    const int32_t change = Model::SelfTrophyMount();
    // If the server refuses the victory, the trophies stay as they are, so there was no bonus either.
    const int32_t streak = won && change != 0 ? Model::Winnings() : 0;
    backgroundPart1_1->sprite = UISpriteAtlasMgr::LoadSprite(won ? "chapter_win_bg_part1" : "chapter_faile_bg_part2");
    backgroundPart1_2->sprite =
        UISpriteAtlasMgr::LoadSprite(won ? "chapter_win_bg_part1_right" : "chapter_faile_bg_part2_right");
    backgroundPart2->sprite = UISpriteAtlasMgr::LoadSprite(won ? "chapter_win_bg_part2" : "chapter_faile_bg_part1");
    settlementBGImage->sprite =
        UISpriteAtlasMgr::LoadSprite(won ? "battle_flag" : "battle_flag_fail", AtlasDef::Invade);
    resultWinText->node->Parent()->SetActive(won);
    for (Image* part : bGImageList) part->SetColor(Color::Hex(won ? 0x9A4B1B : 0x3964A9));

    // No plus sign if the player has fewer trophies in spite of his victory, because his island was raided meanwhile.
    std::string gain = Format(change < 2 * streak ? "{0}" : " +{0}", change - 2 * streak);
    streakResultText->node->SetActive(streak > 0);
    if (streak > 0) {
        constexpr int32_t winsInARowText = 29300043;
        streakResultText->SetText(Format("<color=#92EB50FF>{0}</color><sprite name=\"plunder_jiantou\">",
                                         L10NMgr::GetText(winsInARowText, streak)));
        streakTrophyMountText->SetText(
            Format("<color=#F2F3E4FF>{0}</color> <color=#92EB50FF>+{1}</color>", gain, 2 * streak));
    } else {
        streakTrophyMountText->SetText(won ? Format("<color=#F2F3E4FF>{0}</color>", gain)
                                           : Format("<color=#FE5E5EFF>{0}</color>", change));
    }

    bool hasHaul = S().mode == OpenMode::Raid && !Model::AllCollectData().Empty();
    reward->SetActive(hasHaul);
    if (hasHaul) {
        const auto& [first, count] = *Model::AllCollectData().begin();
        rewardIconImage->sprite = SharedLooks::GetMapObejctSprite(std::to_string(first));
    }
    const bool hasStreak = streak > 0;
    const float gap = hasStreak ? 51.3f : 35;
    Anchored.set(*upBG->node, hasStreak ? Vec2(hasHaul ? 12.61f : -14, -23.3f) : Vec2(6, -9.4f));
    upBG->node->Get<engine::Layout>()->spacing.x = gap;
    // The plaque of the grade is as wide as the two above it.
    Anchored.x.set(*segmentArea, Anchored.x.get(*upBG->node));
    Size.x.set(*segmentArea, 2 * Size.x.get(*reward) + gap);
    sellTropyText->SetText(std::to_string(PlayerData::TrophyCount() - Model::TrophiesBefore()));
    ShowGrade(Model::TrophiesBefore());
}

void PlunderSettlementUI::ReportResult()
{
    using enum AttributionEvent;
    std::string level = std::to_string(PlayerData::Level());
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_COUNT, "掠夺次数 Lv:" + level);
    if (!HasWon()) return AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_FAIL, "掠夺失败 Lv:" + level);
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_WIN, "掠夺胜利 Lv:" + level);
    if (Model::Winnings() > 0) {
        AnalyticsModel::UserRightEvent(SelfEvent::PLUNDER_MATCH_WIN_STREAK, "连胜", std::to_string(Model::Winnings()));
    }
    AttributionModel::SendAttributionEventNoRepeat(AttributionModel::CheckEventRecorded(FirstRaidWon) ? SecondRaidWon
                                                                                                      : FirstRaidWon);
    ZendraGameCallNative::EventTouTiaoCustomizeEvent("attack_win_2", "player_level", level);
}

Routine PlunderSettlementUI::PlayResult()
{
    co_await Seconds(0.3);
    auto opened = [this] {
        engine::Skeleton* shown = HasWon() ? winAnimation : loseAnimation;
        shown->node->SetActive(true);
        shown->Set(0, "idle", false);
        if (HasWon()) SoundMgr::PlayAttackWin();
    };
    background->SetActive(true);
    AnimMgr::PlayChapterOverBackGroundAnimation(background, Alive(this, opened));
    Tweens::To(starFail, Alpha, 1, 1);
    co_await Seconds(0.5);
    float pause = 0;
    for (size_t star = 0; star < size_t(Model::StarMount()) && star < starImageList.size(); star++) {
        const float delay = 0.25f * float(star);
        DropStar(star, delay);
        pause += 0.21f + delay;
    }
    co_await Seconds(pause);
    auto appear = [](Node* part, float delay) { Tweens::To(part, Scale, 1, 0.2f).Ease(Ease::OutBack).Delay(delay); };
    Tweens::To(upBG, Alpha, 1, 0.2f);
    for (Node* part : {trophyImage->node, rewardButton->node}) appear(part, 0);
    Tweens::To(returnPlunderUIButton, Alpha, 1, 0.2f).Delay(0.3f);
    appear(returnPlunderUIButton->node, 0.3f);
    for (Label* part : {streakResultText, streakTrophyMountText}) appear(part->node, 0.8f);
    co_await Seconds(0.2);
    segmentArea->SetActive(true);
    co_await Seconds(1);
    prohibitTip = false;
    if (PlayerData::TrophyCount() == Model::TrophiesBefore()) co_return;
    const TipFlyMessage flight{.startPos = trophyImage->node->WorldPosition(),
                               .iconName = trophyImage->sprite->name,
                               .endPos = segmentImage->node->WorldPosition()};
    AnimMgr::PlayTipFlyAnimation(flight);
    co_await Seconds(TipFlyMgr::GetMoveTime(flight));
    PlayTrophyChange();
    co_await Seconds(0.5);
    const int32_t before = Model::TrophiesBefore();
    if (!SegmentChangeUIModel::CanPlayAnimation(before, PlayerData::TrophyCount())) co_return;
    SegmentChangeUI::Open(before, SegmentChangeUI::Form::Raid);
    Debug::Log("掠夺结算段位变化");
}

void PlunderSettlementUI::DropStar(size_t star, float delay)
{
    Image* image = starImageList[star];
    image->node->SetActive(true);
    image->node->SetScale(6);  // a larger one would flash over the whole screen
    Alpha.set(*image, 0);
    auto landed = [this, star] {
        SoundMgr::PlayGetCrown();
        if (star < threePartical.size()) engine::Particles::Restart(*threePartical[star]);
    };
    Sequence()
        .Wait(delay)
        .Append(Tweens::To(image->node, Scale, 0.8f, 0.2f))
        .Join(Tweens::To(image, Alpha, 1, 0.2f))
        .Append(Tweens::To(image->node, Scale, 1, 0.06f))
        .Call(this, landed);
}

// Moves the bar from the trophies before the fight to those after it.
void PlunderSettlementUI::PlayTrophyChange()
{
    int32_t before = Model::TrophiesBefore(), now = PlayerData::TrophyCount();
    if (now > before) {
        VFXMgr::PlayGetResourceVFX(segmentImage->node->WorldPosition(), SortingLayerDef::UI_EFFECT);
    } else {  // a minus sign rises from the bar
        Tweens::To(segmentDelImage->node, Anchored.y, 54.77f, 1).From(3.62f);
        Tweens::To(segmentDelImage, Alpha, 1, 0.2f).From(0);
        Tweens::To(segmentDelImage, Alpha, 0, 0.4f).Delay(0.4f);
    }
    bar = Run(PlayBar(before, now));
}

Routine PlunderSettlementUI::PlayBar(int32_t before, int32_t now)
{
    for (const SegmentSliderAnimation& stage : StagesBetween(before, now)) {
        auto from = [value = float(stage.startValue)] { return value; };
        auto show = [this, width = stage.basevalue](float value) { ShowBar(value, width); };
        Tweens::Value(this, from, show, float(stage.endValue), 0.5f);
        co_await Seconds(0.51);
    }
}

void PlunderSettlementUI::ShowGrade(int32_t trophies)
{
    auto grade = RaidGrades::GetPlunderGrade(trophies);
    segmentImage->sprite = grade.badge;
    segmentLevelText->SetText(grade.numeral);
    segmentDesText->SetText(RaidGrade::Of(trophies).Name());
    const bool isLast = grade.segment >= LastGrade();
    const int32_t begin = NeedOf(grade.segment);
    isLast ? ShowBar(float(trophies), begin) : ShowBar(float(trophies - begin), NeedOf(grade.segment + 1) - begin);
}

void PlunderSettlementUI::ShowBar(float value, int32_t width)
{
    constexpr float barLength = 296.6f, emptyX = -397.9f;
    float filled = width > 0 ? std::clamp(value / float(width), 0.f, 1.f) : 1;
    Anchored.set(*sliderImage, {emptyX + filled * barLength, 9});
    sliderText->SetText(Format("<color=#FFAF1AFF>{0}/</color>{1}", engine::Trunc32(value), width));
}
