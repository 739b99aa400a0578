#include "game/analytics/AnalyticsModel.h"
#include "game/core/SharedTexts.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// The window with the ways into the large festival: its islands, the glory pass and the lottery. The buttons of pass
// and lottery are animated while rewards or tickets wait there.
class MajorFestivalsEntranceUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    // The animations of a button: it swells and shrinks, and light runs over it.
    struct Highlight {
        Tween breath, light;
    };
    void Play(Highlight& highlight, Node* button, Image* streamer, bool isOn);
    void RefreshHighlights();

    // The names with `easter` belong to the button of the glory pass.
    Button *FIELD(easterEnterButton), *FIELD(levelChangeEnterButton), *FIELD(luckyChallengeEnterButton);
    Label *FIELD(titleText), *FIELD(titleTimeText);
    Node* FIELD(easterEnterBreath);
    Image* FIELD(easterStreamerImage);
    Label* FIELD(levelChangeEnterButtonText);
    Node* FIELD(luckyChallengeEnterBreath);
    Image* FIELD(luckyStreamerImage);

    Highlight gloryHighlight, luckyHighlight;
};
COMPONENT(MajorFestivalsEntranceUICtrl)

void MajorFestivalsEntranceUICtrl::OnCreate()
{
    easterEnterButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_GLORY_REWARD);
        UIMgr::ShowUI(UIDef::MajorFestivalGloryRewardUI);
    });
    levelChangeEnterButton->click.Add(this, [this] {
        // The festival may have ended, or the server is being asked whether it is still on.
        if (!MajorFestivalsModel::IsActivityOpen()) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_IN_CHAPTER);
        Hide();
        UIMgr::HideUI(UIDef::MainUI);
        UIMgr::ShowUI(UIDef::MajorFestivalsUI);
    });
    luckyChallengeEnterButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_LUCKY_DRAW);
        UIMgr::ShowUI(UIDef::MajorFestivalsLotteryUI);
    });
    // Rewards or tickets may have been used in the panel that has closed.
    UIMgr::Event_UIHide().Add(this, [this](UIBase*) { RefreshHighlights(); });
    MonthlyActivityModel::Event_MonthlyActivityOver().Add(this, [this](MonthlyActivityType) {
        if (!UIMgr::IsOpen(Name())) return;
        UIMgr::BackwardToUI(this);  // closes the windows that were opened from this one
        Hide();
    });
}

void MajorFestivalsEntranceUICtrl::OnShow()
{
    UIBase::OnShow();
    const int32_t festivalName = MajorFestivalsModel::GetTextID(31200005);
    constexpr int32_t notYetOpen = 31200006, island = 31200010;
    titleText->SetText(festivalName);
    titleTimeText->SetText(notYetOpen);
    levelChangeEnterButtonText->SetText(Format("{0} {1}<color=#FFDE02FF>/{2}</color>", L10NMgr::GetText(island),
                                               MajorFestivalsChapterModel::CurrentChapterLevel(),
                                               MajorFestivalsChapterModel::MaxChapterLevel()));
    RefreshHighlights();
}

void MajorFestivalsEntranceUICtrl::Update()
{
    const MonthlyActivityBaseData* festival = MonthlyActivityModel::Find(MonthlyActivityType::MaojorFestival);
    int32_t left = festival ? festival->GetRemainTime() : 0;
    if (left > 0) titleTimeText->SetText(SharedTexts::GetMajorTimeStr(left));
}

void MajorFestivalsEntranceUICtrl::RefreshHighlights()
{
    Play(luckyHighlight, luckyChallengeEnterBreath, luckyStreamerImage,
         MajorFestivalsModel::IsActivityOpen() && MajorFestivalsLotteryModel::TicketMount() > 0);
    Play(gloryHighlight, easterEnterBreath, easterStreamerImage, MajorFestivalGloryModel::HaveRewardToReceive());
}

void MajorFestivalsEntranceUICtrl::Play(Highlight& highlight, Node* button, Image* streamer, bool isOn)
{
    highlight.breath.Kill();
    highlight.light.Kill();
    button->SetScale(1);
    streamer->node->SetActive(isOn);
    if (!isOn) return;
    highlight.breath = AnimMgr::PlayTaskStarAnimation(button, 1.1f, 1);
    Anchored.set(*streamer->node, {-162, 0.5f});
    Sequence light;
    light.Append(Tweens::To(streamer->node, Anchored.x, 158, 0.5f)).Wait(2);
    highlight.light = light.Loops(-1);
}
