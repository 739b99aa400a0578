#include "game/features/chapters/ChapterSceneUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/AncientGodGuideUICtrl.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterSceneTipInterface.h"
#include "game/features/handbook/MapObjectDetail.h"
#include "game/features/tasks/TaskComponent.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/Counter.h"
#include "game/purse/GemBar.h"
#include "game/purse/ItemInfoUI.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ScoreAndExpBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Shows how much time is left in a challenge. A tap offers more time. Bought time flies in as an icon.
class CountdownObject : public Counter {
public:
    void Created() override;

    void RefreshValueWithoutAnimation() override { Refresh(); }
    void RefreshValueWithAnimation() override {}  // the clock changes with the next second

    Event<> Event_OnClick;

    Button* FIELD(button);
    Label* FIELD(timeText);
    VeliskSlider* FIELD(sliderValue);

protected:
    Label& Number() const override { return *timeText; }

private:
    void Refresh();
};
COMPONENT(CountdownObject)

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

COMPONENT(ChapterSceneUICtrl)

namespace {

constexpr int32_t CHAPTER_START_COUNT_DOWN = 3;
constexpr int32_t firstChapters = 5;  // the statistics have events for these chapters
using AddTime = ChapterSceneAddTimeType;
constexpr Color unseen = Color::Hex(0xFFFFFF, 0), unseenYellow = Color::Hex(0xFFD247, 0);
constexpr std::string_view pausingPanels[] = {UIDef::ShopUI, UIDef::HandbookUI, UIDef::ItemInfoUI};

SelfEvent Nth(SelfEvent first, int32_t chapter)
{
    // The events alternate: chapter 1 begins, chapter 1 ends, chapter 2 begins.
    return SelfEvent(int32_t(first) + 2 * (chapter - 1));
}

void EndLesson()
{
    constexpr auto lesson = TutorialSection::RescueAncientGod;
    if (TutorialModel::IsTutorialUnlockAndNotComplete(lesson)) TutorialModel::SkipChooseTutorial(lesson);
}

}  // namespace

void ChapterSceneUICtrl::OnCreate()
{
    ChapterSceneTipInterface* dialogs = chapterSceneTipInterface;
    backBaseCampButton->click.Add(this, [dialogs] { dialogs->ShowBackBaseCampInterface(); });
    passTaskButton->click.Add(this, [dialogs] {
        EndLesson();  // the captain has sent the player here, and the next hints wait for the end of his lesson
        dialogs->ShowCheckTaskView();
    });
    countdownObject->Event_OnClick.Add(this, [dialogs] { dialogs->addTimeInterface->Open(AddTime::ClickButton); });
    dialogs->addTimeInterface->Event_AddDiamond.Add(this, [this] {
        OpenShop(ShopTag::PaidGoodsShop);
        reopensTimeOffer = true;
    });
    dialogs->addTimeInterface->Event_Bought.Add(this, [this](const Image& picture) {
        countdownObject->PlayFlyInAnimationFromUIElement(picture, ChapterModel::AddTimeValue());
    });
    dialogs->checkTaskInterface->Event_HideUI.Add(this, [this] {
        if (TutorialModel::IsTutorialComplete(TutorialSection::RescueAncientGod)) guide.TurnOn();
        if (std::exchange(awaitsChallenge, false)) BeginChallenge();
    });
    dialogs->challengeAskExitInterface->addItemButton->click.Add(this, [this] { OpenShop(ShopTag::LevelShop); });

    actionPowerButton->click.Add(this, [] {
        bool isFull = PlayerData::CurrentAP() >= PlayerData::APCeiling();
        UIMgr::ShowUI(isFull ? UIDef::APFullUI : UIDef::APNotFullUI);
    });
    shopButton->click.Add(this, [this] {
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_RECHARGEBUTTON_CLICK);
        OpenShop(ShopTag::LevelShop);
    });
    gemBar->Event_OnClick.Add(this, [this] { OpenShop(ShopTag::PaidGoodsShop); });
    goldBar->Event_OnClick.Add(this, [] { ItemInfoUI::Open(PlayerDataType::CurrentGold); });
    stoneBar->Event_OnClick.Add(this, [] { ItemInfoUI::Open(PlayerDataType::CurrentStone); });
    taskComponent->Event_OnTaskButtonClick.Add(this, [] { UIMgr::ShowUI(UIDef::TaskUI); });

    AncientGodGuideUICtrl::Event_AncientGodGuideUIHide().Add(this, [this] {
        if (ChapterModel::ChapterStatus() == ChapterState::ChapterRun) guide.TurnOn();
    });
    // The hint's hand hides when an object is placed or disappears, but not when the wind brings one.
    MapMgr::Event_MapObjectOutPool().Add(this, [this](const MapObject* one) {
        if (one->IsGroundObject()) guide.ResetIdleTime();
    });
    MapMgr::Event_MapObjectReturnPool().Add(this, [this](MapObject*) { guide.ResetIdleTime(); });
    UIMgr::Event_UIShow().Add(this, [this](UIBase* panel) { OnPanelShown(*panel); });
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) { OnPanelHidden(*panel); });
    PlayerData::Event_ActionPowerChanged().Add(
        this, [this](int32_t points) { actionPowerText->SetText(engine::ToText(points)); });
    ClickObjectMgr::Event_ClickObject().Add(
        this, [this](Vec3, MapObject* object) { mapObjectDetail->ShowItemDetailInformation(object); });
}

void ChapterSceneUICtrl::OnShow()
{
    UIBase::OnShow();
    ChapterModel::BeginRun();
}

void ChapterSceneUICtrl::OnHide()
{
    GivePendingRewards();
    guide.End();
    UIBase::OnHide();
}

bool ChapterSceneUICtrl::GoBack()
{
    ChapterSceneDialog* offers = chapterSceneTipInterface->challengeAskExitInterface;
    if (offers->node->IsActive()) return offers->Close(), true;  // they have no button that only closes them
    // Once the time is up, the button that closes the offer of more time also gives up the run.
    return !ChapterModel::IsTimeUp() && UIBase::GoBack();
}

void ChapterSceneUICtrl::Quit() { GivePendingRewards(); }

// A player who leaves during the final animation of a won run gets all rewards that need no choice.
void ChapterSceneUICtrl::GivePendingRewards()
{
    if (std::exchange(isPlayingEnding, false)) ChapterModel::TakeChosen();
}

// ---- the beginning

void ChapterSceneUICtrl::OnSetActiveTrue()
{
    ActiveBars::SetBars(GameState::LevelModel, node, scoreBar);
    if (!ChapterModel::CurrentChapterInfo()) return;
    const LevelData& chapter = *ChapterModel::CurrentLevelData();
    chapter.hasEnemy ? SoundMgr::PlayHasEnemyChapterBGM() : SoundMgr::PlayChapterSelectBGM();
    sceneContent->SetActive(true);
    startBanner->SetActive(false);
    SetButtonsEnabled(true);
    isChapterFinish = reopensTimeOffer = false;
    mTime = 0;
    startCountDown = CHAPTER_START_COUNT_DOWN;
    ChapterModel::SetChapterStatus(ChapterState::InChapterScene);
    if (chapter.id <= firstChapters && ChapterModel::CurrentChapterInfo()->pass_count == 0) {
        AnalyticsModel::UserDefineEvent(Nth(SelfEvent::FIRST_IN_CHAPTER_1, chapter.id));
    }

    actionPowerText->SetText(engine::ToText(PlayerData::CurrentAP()));
    mapObjectDetail->ShowItemDetailInformation(nullptr);
    goldBar->RefreshValueWithoutAnimation();
    stoneBar->RefreshValueWithoutAnimation();
    gemBar->RefreshValueWithoutAnimation();
    scoreBar->RefreshValueWithoutAnimation();
    countdownObject->RefreshValueWithoutAnimation();

    bool isChallenge = ChapterModel::IsChallengeChaper();
    challengeTimeContent->SetActive(isChallenge);
    shopButton->node->SetActive(isChallenge);
    chapterSceneTipInterface->Initialze();
    awaitsChallenge = isChallenge;
    if (isChallenge) {
        chapterSceneTipInterface->ShowCheckTaskView();
        const LevelData* first = *std::ranges::find(TableDataMgr::GetAllLevelDatas(), true, &LevelData::challengeLevel);
        bool hasStory = chapter.id == first->id && ChapterModel::CurrentChapterInfo()->pass_count == 0;
        if (hasStory && ChapterModel::CurChapterTips()) UIMgr::ShowUI(UIDef::AncientGodGuideUI);
        return;
    }
    if (chapter.id == 1 && ChapterModel::CurrentChapterInfo()->pass_count == 0) {
        TutorialModel::UnLockTutorial(TutorialSection::RescueAncientGod);
    }
    ChapterModel::SetChapterStatus(ChapterState::ChapterStart);
    ShowBanner(chapter.name, [this] {
        AnimMgr::PlayColorAnimation(startBanner, unseen, 0.5f, Alive(this, [this] { startBanner->SetActive(false); }));
    });
}

void ChapterSceneUICtrl::ShowBanner(int32_t text, std::function<void()> whenRead)
{
    startBanner->SetActive(true);
    startBannerText->node->SetActive(false);
    startBannerText->node->SetScale(1);
    startBannerText->SetText(text);
    auto open = [this, whenRead = std::move(whenRead)] {
        startBannerText->node->SetActive(true);
        AnimMgr::PlayChapterSceneTipAnimation2(startBannerText->node, Alive(this, whenRead));
    };
    AnimMgr::PlayChapterSceneTipAnimation(startBannerBack, startBannerGlow, Alive(this, std::move(open)));
}

// The buttons ignore taps until the end of the countdown, because a dialog would stop it. The player can already merge.
void ChapterSceneUICtrl::BeginChallenge()
{
    SetButtonsEnabled(false);
    ShowBanner(Words::Start, [this] {
        AnimMgr::PlayColorAnimation(startBannerText->node, unseenYellow, 0.5f,
                                    Alive(this, [this] { EnterStartCountDown(); }));
    });
}

void ChapterSceneUICtrl::EnterStartCountDown()
{
    // A continued run may have been won meanwhile, or its time may have run out.
    if (ChapterModel::ChapterStatus() != ChapterState::ChapterRun) {
        startBanner->SetActive(false);
        return SetButtonsEnabled(true);
    }
    Debug::Log("开始计时");
    ChapterModel::SetChapterStatus(ChapterState::ChallengeCountDown);
}

void ChapterSceneUICtrl::SetButtonsEnabled(bool isEnabled)
{
    sceneContent->GetOrAdd<Group>()->interactable = isEnabled;
}

// Shows 3, 2 and 1, then starts the run.
void ChapterSceneUICtrl::UpdateStartCountDown()
{
    mTime += Time::Delta();
    if (mTime < 1) return;
    mTime = 0;
    startBannerText->SetText(engine::ToText(startCountDown--));
    auto begin = [this] {
        startBanner->SetActive(false);
        SetButtonsEnabled(true);
        ChapterModel::SetChapterStatus(ChapterState::ChapterStart);
    };
    AnimMgr::PlayChapterStartCountdown(startBannerText, Alive(this, [this, begin] {
                                           if (startCountDown > 0) return;
                                           AnimMgr::PlayColorAnimation(startBanner, unseen, 0.15f, Alive(this, begin));
                                       }));
}

// ---- the run

void ChapterSceneUICtrl::Update()
{
    switch (ChapterModel::ChapterStatus()) {
        case ChapterState::ChallengeCountDown:
            if (startCountDown > 0) UpdateStartCountDown();
            break;
        case ChapterState::ChapterStart:
            ChapterModel::SetChapterStatus(ChapterState::ChapterRun);
            // A chest that costs gems may have led the player to the shop during the countdown.
            if (std::ranges::any_of(pausingPanels, UIMgr::IsOpen)) ChapterModel::PauseRun();
            guide.Begin();
            break;
        case ChapterState::ChapterRun:
            if (ChapterModel::IsTimeUp()) {
                Debug::Log("挑战模式失败了,询问是否需要购买时间 继续游戏!!!");
                chapterSceneTipInterface->addTimeInterface->Open(AddTime::ChallengeFaile);
            } else {
                ChapterModel::CountTime();
            }
            // The guide's hand is not shown during the captain's tutorial, because it would distract from it.
            if (!startBanner->IsActive() && !TutorialUIModel::IsUIActive(TutorialSection::RescueAncientGod)) {
                guide.Update();
            }
            break;
        case ChapterState::ChapterSuccess:
        case ChapterState::ChapterFailed:
            if (!std::exchange(isChapterFinish, true)) EndRun();
            break;
        default:
            break;
    }
}

void ChapterSceneUICtrl::EndRun()
{
    int32_t chapter = MapMgr::CurrentChapterIndex();
    bool isWon = ChapterModel::ChapterStatus() == ChapterState::ChapterSuccess;
    if (isWon && chapter <= firstChapters) {
        AttributionModel::SendAttributionEventNoRepeat(
            AttributionEvent(int32_t(AttributionEvent::Chapter1Finished) + chapter - 1));
        ZendraGameCallNative::EventTouTiaoCustomizeEvent(Format("stage_{0}_complete", chapter), "player_level",
                                                         engine::ToText(PlayerData::Level()));
    }
    ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Success_Or_Failed");
    Debug::Log("这里需要进行关卡胜利以及失败后的处理");
    guide.End();
    sceneContent->SetActive(false);
    chapterSceneTipInterface->Initialze();
    if (isWon) {
        EndLesson();  // a player who has won without the captain's tutorial does not need it any more
        isPlayingEnding = true;
        Run(ChapterModel::ChapterScenePurificationAllDead([this] {
            isPlayingEnding = false;
            ChapterModel::ChapterSceneInChapterBilling();
        }));
    } else {
        Run(ShowResultLater());
    }
}

Routine ChapterSceneUICtrl::ShowResultLater()
{
    co_await Seconds(0.2);
    ChapterModel::ChapterSceneInChapterBilling();
}

// ---- panels over the chapter

void ChapterSceneUICtrl::OnPanelShown(const UIBase& panel)
{
    bool stops = std::ranges::count(pausingPanels, panel.Name());
    if (stops && ChapterModel::ChapterStatus() == ChapterState::ChapterRun) ChapterModel::PauseRun();
}

// When the last of these panels closes, the run goes on, unless a dialog of the chapter is open. A player who has been
// in the shop for gems to buy more time is offered the time first, also after the panels that he opens later.
void ChapterSceneUICtrl::OnPanelHidden(const UIBase& panel)
{
    bool stopped = std::ranges::count(pausingPanels, panel.Name());
    if (!stopped || std::ranges::any_of(pausingPanels, UIMgr::IsOpen)) return;
    if (ChapterModel::ChapterStatus() != ChapterState::ChapterPause) return;
    auto* offer = chapterSceneTipInterface->addTimeInterface;
    bool isAnyOpen = chapterSceneTipInterface->IsAnyOpen();
    if (reopensTimeOffer && (!isAnyOpen || offer->node->IsActive())) return offer->Open(AddTime::ChallengeFaile);
    if (!isAnyOpen) ChapterModel::ResumeRun();
}

// Only a visit for gems to buy more time reopens the offer of time afterwards. So each visit first clears the flag, and
// the handler of Event_AddDiamond sets it again.
void ChapterSceneUICtrl::OpenShop(ShopTag page)
{
    reopensTimeOffer = false;
    ShopWindow::Open(page);
}
