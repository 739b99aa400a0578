#include "engine/ui/Mask.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChallengeChapterInfoInterface.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterChest.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterItem.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterRecords.h"
#include "game/features/chapters/GeneralChapterInfoInterface.h"
#include "game/features/stamina/APNotEnoughUICtrl.h"
#include "game/features/stamina/APNotFullUICtrl.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// The list of all chapters, from which the player chooses one and starts it. After a win, it plays the unlock animation
// of each new chapter.
class ChapterSelectUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void TipFlyCallback(TipFly& flying);  // for icons that fly to the counter of stamina, which nods when one arrives

    ListView* FIELD(selectContent);
    Button *FIELD(goLastChapterButton), *FIELD(checkStaminaButton), *FIELD(checkStrButton), *FIELD(backBaseCampButton);
    Node* FIELD(clickHand);  // points at the button back to the island
    Node *FIELD(checkStaminaImage), *FIELD(staminaIconTrans);
    Label *FIELD(staminaCountText), *FIELD(staminaDesText), *FIELD(strCountText);
    ChapterChest* FIELD(chapterChest);
    GemBar* FIELD(gemBar);
    Node* FIELD(touchMask);
    GeneralChapterInfoInterface* FIELD(generalChapterInterface);
    ChallengeChapterInfoInterface* FIELD(challengeChapterInterface);

private:
    void FillRow(ChapterItem& row, const ChapterRecords::Record& chapter);
    void RefreshRows();
    Tween ScrollTo(int32_t chapter);

    void EventChapterBeSelect(const ChapterItem& row);
    void ShowInformation();
    void EventPlayGameButtonClick(const ChapterRecords::Record& chapter);
    Routine BlockTapsUntilAnswer();
    Routine ScrollToCurrentChapter();
    Routine UnlockChapters(std::vector<int32_t> opened);

    void OnCheckStaminaButtonClick();
    Routine CelebrateStamina();
    void OnBackCampButtonClick();
    void RefreshCounters();

    int32_t selectedChapterIndex = -1;
    // The dialog about the selected chapter opens when the list has scrolled to it.
    bool isInformationDue = false;
    // The chapter for which the player had too little stamina and was offered some.
    int32_t tooDearChapter = 0;
    bool isUnlocking = false;
    Tween scrolling;
};
COMPONENT(ChapterSelectUICtrl)

// Empty entries on both sides of the list, so that the first and the last chapter can stand in the middle.
constexpr int32_t CHAPTER_START_INDEX = 5, CHAPTER_END_EXTRA_INDEX = 5;

void ChapterSelectUICtrl::OnCreate()
{
    // The list does not clip its rows, so that chapters also fill very wide screens.
    selectContent->node->Get<engine::Mask>()->SetOn(false);
    selectContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<ChapterItem>()->Event_SelectObject.Add(this, [this](ChapterItem& one) { EventChapterBeSelect(one); });
    });
    selectContent->Rows<ChapterItem>([this](ChapterItem& row, int32_t index) {
        SoundMgr::PlayStagePage();
        const auto* chapter = ChapterModel::ChapterDBDataDict().Find(index + 1 - CHAPTER_START_INDEX);
        row.node->SetActive(chapter);
        if (chapter) FillRow(row, *chapter);
    });
    auto play = [this](const ChapterModel::Record& chapter) { EventPlayGameButtonClick(chapter); };
    generalChapterInterface->Event_OnPlayGameButtonClick.Add(this, play);
    challengeChapterInterface->Event_OnPlayGameButtonClick.Add(this, play);
    APNotEnoughUICtrl::Event_BuyAPSucceed().Add(this, [this] {
        if (UIMgr::CurrentUI() != this) return;  // the chapter does not start while another panel covers this one
        const auto chapter = ChapterModel::CurrentChapterInfo();
        bool isWanted = chapter && chapter->index == tooDearChapter;  // the player may look at another chapter by now
        if (isWanted) EventPlayGameButtonClick(chapter);
    });
    ChapterModel::Event_UnlockAllChapter().Add(this, &ChapterSelectUICtrl::RefreshRows);
    PlayerData::Event_ActionPowerChanged().Add(this, [this](int32_t) { RefreshCounters(); });
    PlayerData::Event_TaskStarCountChanged().Add(this, [this](int32_t) { RefreshCounters(); });

    goLastChapterButton->click.Add(this, [this] {
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_SKIP_CURRENT_RATE);
        Debug::Log("到达最后通关的章节位置");
        ScrollTo(ChapterModel::MaximumClearanceCount() + 1);
    });
    checkStaminaButton->click.Add(this, &ChapterSelectUICtrl::OnCheckStaminaButtonClick);
    checkStrButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_CHECK_TASK_STR);
        Debug::Log("检查星星进度页面");
        UIMgr::ShowUI(UIDef::TaskStarUI);
    });
    backBaseCampButton->click.Add(this, &ChapterSelectUICtrl::OnBackCampButtonClick);
    chapterChest->node->Get<Button>()->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_BOXBUTTON_CLICK);
        ChapterChestModel::Event_ShowChests().Raise();
    });
    gemBar->Event_OnClick.Add(this, [] {
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_RECHARGEBUTTON_CLICK);
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
    ActiveBars::SetBars(GameState::ChooseLevelMode, node);
}

void ChapterSelectUICtrl::OnShow()
{
    UIBase::OnShow();
    ChapterAnalytics::ChapterGuideEvent(
        Format("GUIDE_Player_At_Chapter_{0}_Guide_Loading_Chapter_Select_UI", MapMgr::CurrentChapterIndex() + 1));
    ZendraGameCallNative::EventTouTiaoCustomizeEvent("enter_stage_2nd", "player_level",
                                                     engine::ToText(PlayerData::Level()));
    SoundMgr::PlayChapterSelectBGM();
    GlobalVariable::SetGameState(GameState::ChooseLevelMode);
    ChapterModel::SetChapterStatus(ChapterState::ChapterScelet);
    selectedChapterIndex = -1;
    isInformationDue = false;
    touchMask->SetActive(false);
    generalChapterInterface->node->SetActive(false);
    challengeChapterInterface->node->SetActive(false);
    chapterChest->Refresh();
    gemBar->RefreshValueWithoutAnimation();
    RefreshCounters();

    auto chapters = int32_t(ChapterModel::ChapterDBDataDict().Size());
    selectContent->RefreshWrapContent(chapters + CHAPTER_START_INDEX + CHAPTER_END_EXTRA_INDEX, true);
    Run(ChapterModel::NewlyOpened().empty() ? ScrollToCurrentChapter() : UnlockChapters(ChapterModel::NewlyOpened()));
}

// ---- the list

void ChapterSelectUICtrl::FillRow(ChapterItem& row, const ChapterModel::Record& chapter)
{
    bool isStillLocked = std::ranges::count(ChapterModel::NewlyOpened(), chapter->index);
    row.SetTableData(*TableDataMgr::GetSingleLevelData(chapter->index));
    row.SetCacheData(chapter, chapter->IsUnlocked() && !isStillLocked);
    row.SetSelected(chapter->IsUnlocked() && selectedChapterIndex == chapter->index);
    if (row.TableData()->challengeLevel) row.node->SetLast();  // in front, because the banner is wider than the row
}

void ChapterSelectUICtrl::RefreshRows()
{
    for (auto* item : selectContent->ItemList()) {
        auto& row = static_cast<ChapterItem&>(*item);
        if (row.CacheData() && row.node->IsActive()) FillRow(row, row.CacheData());
    }
}

Tween ChapterSelectUICtrl::ScrollTo(int32_t chapter)
{
    auto last = int32_t(ChapterModel::ChapterDBDataDict().Size());
    return scrolling = selectContent->MoveTargetToCenterAnimated(std::min(chapter, last) - 1 + CHAPTER_START_INDEX);
}

// Opens the dialog about the selected chapter when the list has scrolled to it, or when a finger has stopped the list
// on its way.
void ChapterSelectUICtrl::Update()
{
    if (!scrolling.Running() && std::exchange(isInformationDue, false)) ShowInformation();
}

// Scrolls to where the player was last, or to the first chapter that is not won. Taps count when the list stands still.
Routine ChapterSelectUICtrl::ScrollToCurrentChapter()
{
    touchMask->SetActive(true);
    int32_t last = MapMgr::CurrentChapterIndex();
    Tween scroll = ScrollTo(last > 0 ? last : ChapterModel::MaximumClearanceCount() + 1);
    co_await Until([scroll] { return !scroll.Running(); });
    touchMask->SetActive(false);
}

// Scrolls to each new chapter and shows its lock falling off.
Routine ChapterSelectUICtrl::UnlockChapters(std::vector<int32_t> opened)
{
    touchMask->SetActive(true);
    for (int32_t chapter : opened) {
        Tween scroll = ScrollTo(chapter);
        co_await Until([scroll] { return !scroll.Running(); });
        SoundMgr::PlayStagePage();
        auto* row = static_cast<ChapterItem*>(selectContent->GetItem(chapter - 1 + CHAPTER_START_INDEX));
        ChapterModel::RemoveNewlyOpened(chapter);
        if (!row) continue;
        isUnlocking = true;
        row->PlayUnlockChapterAnimation(Alive(this, [this] { isUnlocking = false; }));
        co_await Until([this] { return !isUnlocking; });
    }
    Tween back = ScrollTo(opened.front());
    RefreshRows();
    co_await Until([back] { return !back.Running(); });
    touchMask->SetActive(false);
}

// ---- a chapter is chosen

void ChapterSelectUICtrl::EventChapterBeSelect(const ChapterItem& row)
{
    // A second tap must not delay the dialog.
    if (isInformationDue && row.CacheData()->index == selectedChapterIndex) return;
    // The event has the number of the chapter that was selected before, minus 1.
    ChapterAnalytics::ChapterGuideEvent(
        Format("GUIDE_Player_Click_Chapter_{0}_SlectCard", MapMgr::CurrentChapterIndex() - 1));
    selectedChapterIndex = row.CacheData()->index;
    Debug::LogFormat("选择了第{0}关,打开关卡确认选择页面", selectedChapterIndex);
    RefreshRows();
    ScrollTo(selectedChapterIndex);
    isInformationDue = row.CacheData()->IsUnlocked();
    MapMgr::SetCurrentChapterIndex(selectedChapterIndex);
}

void ChapterSelectUICtrl::ShowInformation()
{
    if (ChapterModel::IsChallengeChaper()) {
        Debug::Log("是挑战关卡，并且没有全阶段通关");
        challengeChapterInterface->InitData(selectedChapterIndex);
    } else {
        Debug::Log("是普通关卡");
        generalChapterInterface->InitData(selectedChapterIndex);
    }
}

void ChapterSelectUICtrl::EventPlayGameButtonClick(const ChapterModel::Record& chapter)
{
    ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Player_Click_Chapter_{0}_StartButton");
    if (ChapterModel::ChapterSceneInChapterScene(chapter->index)) return void(Run(BlockTapsUntilAnswer()));
    if (TutorialModel::IsTutorialLockAndNotComplete(TutorialSection::APNotEnough)) {
        TutorialModel::UnLockTutorial(TutorialSection::APNotEnough);
        UIMgr::ShowUI(UIDef::APNotEnoughTutorialUI);
        return;
    }
    tooDearChapter = chapter->index;
    APNotEnoughUICtrl::Open(ChapterModel::NeedAp(*chapter));
}

// Blocks taps until the server has answered, because the chapter may start at any moment.
Routine ChapterSelectUICtrl::BlockTapsUntilAnswer()
{
    touchMask->SetActive(true);
    co_await Until([] { return !ChapterModel::IsEntryPending(); });
    touchMask->SetActive(false);
}

// ---- the other buttons

void ChapterSelectUICtrl::OnCheckStaminaButtonClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::CHAPTER_AP_BUTTON);
    Debug::Log("检查体力页面");
    if (PlayerData::CurrentAP() >= PlayerData::APCeiling()) {
        UIMgr::ShowUI(UIDef::APFullUI);
    } else if (auto* offer = UIMgr::ShowUI<APNotFullUICtrl>(UIDef::APNotFullUI)) {
        offer->SetCallback(Alive(this, [this] { Run(CelebrateStamina()); }));
    }
}

Routine ChapterSelectUICtrl::CelebrateStamina()
{
    SoundMgr::PlayAddLife();
    co_await Seconds(0.65);
    AnimMgr::PlayRechargeStrengthAnimation(staminaIconTrans, staminaCountText->node, staminaDesText);
}

void ChapterSelectUICtrl::TipFlyCallback(TipFly&)
{
    if (Tweens::IsTweening(checkStaminaImage)) return;
    Tweens::To(checkStaminaImage, Scale, 1.1f, 0.2f).OnComplete(this, [this] {
        Tweens::To(checkStaminaImage, Scale, 1, 0.1f);
    });
}

void ChapterSelectUICtrl::OnBackCampButtonClick()
{
    ChapterModel::SetChapterStatus(ChapterState::None);
    Debug::Log("返回大本营!!!");
    Hide();
    UIMgr::ShowUI(UIDef::MainUI);
    constexpr int32_t goHomeStep = 10020;
    TutorialModel::NextStep(TutorialSection::APNotEnough, goHomeStep);
}

void ChapterSelectUICtrl::RefreshCounters()
{
    staminaCountText->SetText(engine::ToText(PlayerData::CurrentAP()));
    clickHand->SetActive(TutorialModel::IsTutorialComplete(TutorialSection::APNotEnough) &&
                         PlayerData::CurrentAP() == 0);
    strCountText->SetText(PlayerData::TaskStar() < 1 ? "--" : engine::ToText(PlayerData::TaskStar()));
}
