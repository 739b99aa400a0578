#include "engine/motion/Skeleton.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderArenaUI.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordUI.h"
#include "game/features/raids/PlunderDailyRewardModel.h"
#include "game/features/raids/PlunderDesUICtrl.h"
#include "game/features/raids/PlunderllineUpUICtrl.h"
#include "game/features/raids/PlunderSettlementUI.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/raids/SegmentChangeUI.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlunderDailyRewardItem.h"
#include "game/purse/PlunderDailyRewardShowItem.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

// The lobby of raids: the player's grade, the search for an opponent, the rewards of the day, the history and the
// arena. The pages for line-ups and about grades hide the lobby while they are open.
class PlunderUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    void ShowTab(PlunderUIEnum tab);
    void ShowTrophies();
    void ShowPrice();
    void ShowStages(bool areKnown);
    void EditLineUp(PlunderUIEnum which);
    void Event_ReceiveRewardClick(int32_t stage, PlunderRewardState state);
    void TrophiesChanged(int32_t before, std::optional<int32_t> beforeWeekEnd);

    // ---- the search
    void OnPlunderButtonClick();
    void StartPlunder();
    void ReportFirstLineUp();
    void StartPlunderAnimation();
    void CancelPlunderAnimation();
    void InitAnimation();
    Routine PlayPlunderTextAnimation();

    Node* FIELD(plunderMainUI);
    Button *FIELD(plunderUIButton), *FIELD(battlePlaybackUIButton), *FIELD(arenaUIButton);
    Label *FIELD(plunderUIButtonText), *FIELD(battlePlaybackUIButtonText), *FIELD(arenaUIButtonText);
    Node* FIELD(plunderReadyUI);
    PlunderBattleCombatRecordUI* FIELD(battleCombatRecordUI);
    PlunderArenaUI* FIELD(arenaUI);

    Image* FIELD(segmentImage);
    Label* FIELD(segmentLevelText);
    Button* FIELD(trophyDesButton);
    Label* FIELD(trophyNumberText);
    engine::Skeleton* FIELD(matchingVFX);
    Button *FIELD(battleUIButton), *FIELD(defensiveUIButton);
    Node *FIELD(battleUI), *FIELD(defensiveUI);
    Node *FIELD(battleRedDot), *FIELD(defensiveRedDot);
    Group *FIELD(plunderArryGroup), *FIELD(plunderCancelGroup);
    Button *FIELD(plunderButton), *FIELD(plunderCancelButton);
    Node *FIELD(normol), *FIELD(free);
    Label *FIELD(plunderButtonDesText), *FIELD(plunderButtonMountText), *FIELD(plunderCancelDesText);
    Node* FIELD(plunderStartMask);

    VeliskSlider* FIELD(plunderDailyStageProgress);
    std::vector<PlunderDailyRewardItem*> FIELD(plunderDailyRewardItemList);
    PlunderDailyRewardShowItem* FIELD(plunderDailyRewardShowItem);

    PlunderllineUpUICtrl* FIELD(plunderlineUpUI);
    PlunderDesUICtrl* FIELD(plunderDesUI);
    Curve FIELD(useCurve);

    RoutineHandle searchText;
};
COMPONENT(PlunderUICtrl)

using enum PlunderUIEnum;

namespace {

constexpr int32_t lastStage = 3, searchingText = 29300027;
constexpr float barLength = 420;

float PlaceOf(const PlunderRewardData& stage)
{
    const PlunderRewardData* last = TableDataMgr::GetSinglePlunderRewardData(lastStage);
    return last ? float(stage.num) / float(last->num) * barLength : 0;
}

void SetUsable(Group* group, bool usable) { group->interactable = group->blocksTouches = usable; }

}  // namespace

void PlunderUICtrl::OnCreate()
{
    struct Tab {
        Button* button;
        PlunderUIEnum tab;
        SelfEvent event;
        std::string_view words;
    };
    for (const Tab& tab : {Tab{plunderUIButton, PlunderMainUI, SelfEvent::PLUNDER_TAP_MAIN, "点击掠夺页签"},
                           Tab{battlePlaybackUIButton, PlunderBattleCombatRecordUI, SelfEvent::PLUNDER_TAP_COMBATRECORD,
                               "点击掠夺战斗记录页签"},
                           Tab{arenaUIButton, PlunderArenaUI, SelfEvent::PLUNDER_TAP_ARENA, "点击竞技场页签"}}) {
        tab.button->click.Add(this, [this, tab] {
            AnalyticsModel::UserDefineEvent(tab.event, tab.words);
            ShowTab(tab.tab);
            if (tab.tab == PlunderArenaUI) arenaUI->Init();
        });
    }
    plunderlineUpUI->plunderMainUI = plunderDesUI->plunderMainUI = plunderMainUI;
    trophyDesButton->click.Add(this, [this] { plunderDesUI->Init(PlayerData::TrophyCount()); });
    battleUIButton->click.Add(this, [this] { EditLineUp(PlunderBattleUI); });
    defensiveUIButton->click.Add(this, [this] { EditLineUp(PlunderDefensiveUI); });
    plunderButton->click.Add(this, &PlunderUICtrl::OnPlunderButtonClick);
    plunderCancelButton->click.Add(this, [this] {
        if (PlunderUIModel::IsFirstRaid()) return;  // it is a tutorial and must begin
        CancelPlunderAnimation();
        PlunderUIModel::ForgetOpponent();
        ShowPrice();
    });
    for (PlunderDailyRewardItem* item : plunderDailyRewardItemList) {
        item->Event_RecieveRewardClick.Add(this, &PlunderUICtrl::Event_ReceiveRewardClick);
    }
    // A raid that the player has given up may be settled while the lobby is open.
    RaidVerdict::Event_PlunderResult().Add(this, [this](const EndedFight&) { ShowPrice(); });
    PlayerData::Event_TrophyCountChanged().Add(this, &PlunderUICtrl::ShowTrophies);
    PlayerData::Event_GoldChange().Add(this, [this](int32_t) { ShowPrice(); });
    PlunderDailyRewardModel::Event_Changed().Add(this, [this] { ShowStages(true); });
    RaidPrivileges::Event_FreeTimesChange().Add(this, [this] {
        if (!UIMgr::IsOpen(Name())) return;
        ShowPrice();
        battleCombatRecordUI->Init();  // the raids on the player's island came with the same data
        PlunderDailyRewardModel::RequestPlunderDailyRewardData();
    });
    PlunderUIModel::Event_RedotRefresh().Add(this, [this] {
        battleRedDot->SetActive(PlunderUIModel::ShowBattleRedDot());
        defensiveRedDot->SetActive(PlunderUIModel::ShowDefensiveRedDot());
    });
}

void PlunderUICtrl::OnShow()
{
    UIBase::OnShow();
    ShowStages(false);
    ShowTrophies();
    ShowPrice();
    InitAnimation();
    PlunderUIModel::InitData();
    plunderlineUpUI->node->SetActive(false);
    plunderDesUI->node->SetActive(false);
    const bool knowsRaids = TutorialModel::IsTutorialComplete(TutorialSection::PlunderWin) ||
                            TutorialModel::IsTutorialComplete(TutorialSection::PlunderFail);
    PlunderUIEnum tab = knowsRaids ? PlunderUIModel::UiState() : PlunderMainUI;
    const bool isLineUp = tab == PlunderBattleUI || tab == PlunderDefensiveUI;
    ShowTab(isLineUp ? PlunderMainUI : tab);
    RaidPrivileges::LoadNewDay();
    PlunderDailyRewardModel::RequestPlunderDailyRewardData();
    auto told = [this](int32_t before, std::optional<int32_t> weekEnd) { TrophiesChanged(before, weekEnd); };
    PlunderArenaUIModel::RequestTrophies(Alive(this, told));
}

void PlunderUICtrl::OnHide()
{
    InitAnimation();
    UIBase::OnHide();
}

void PlunderUICtrl::ShowTab(PlunderUIEnum tab)
{
    PlunderUIModel::SetUiState(tab);
    auto show = [tab](PlunderUIEnum own, Button* button, Label* words, Node* page) {
        bool isOpen = own == tab;
        UIUtil::ShowTab(button, words, isOpen);
        page->SetActive(isOpen);
    };
    show(PlunderMainUI, plunderUIButton, plunderUIButtonText, plunderReadyUI);
    show(PlunderBattleCombatRecordUI, battlePlaybackUIButton, battlePlaybackUIButtonText, battleCombatRecordUI->node);
    show(PlunderArenaUI, arenaUIButton, arenaUIButtonText, arenaUI->node);
    if (tab == PlunderBattleCombatRecordUI) battleCombatRecordUI->Init();
    if (tab != PlunderArenaUI) return;
    // Each raid and duel changes the ranking.
    PlunderArenaUIModel::IsLoaded() ? PlunderArenaUIModel::RequestLeaderboard()
                                    : PlunderArenaUIModel::InitDataFormServer();
    arenaUI->Refresh();  // after a duel the player goes on in the ranking
}

void PlunderUICtrl::ShowTrophies()
{
    auto grade = RaidGrades::GetPlunderGrade(PlayerData::TrophyCount());
    segmentImage->sprite = grade.badge;
    segmentLevelText->SetText(grade.numeral);
    trophyNumberText->SetText(std::to_string(PlayerData::TrophyCount()));
}

void PlunderUICtrl::ShowPrice()
{
    bool isFree = PlunderUIModel::IsFirstRaid() || PlunderUIModel::IsPaid() || RaidPrivileges::PlunderFreeTimes() > 0;
    normol->SetActive(!isFree);
    free->SetActive(isFree);
    UIUtil::Paint(plunderButton, plunderButtonDesText, isFree ? "green" : "gold");
    int32_t price = PlunderUIModel::PlunderCost();
    plunderButtonMountText->SetText(std::to_string(price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gold, price, plunderButtonMountText, PriceLook::Raid);
}

void PlunderUICtrl::EditLineUp(PlunderUIEnum which)
{
    PlunderUIModel::SetUiState(which);
    plunderlineUpUI->Open();
    bool isLesson = TutorialModel::IsTutorialUnlockAndNotComplete(TutorialSection::UnlockingPlunder);
    if (which == PlunderBattleUI && isLesson) AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_14055);
}

// ---- the day's rewards

// Until the server has told which rewards the player has taken, all of them look taken.
void PlunderUICtrl::ShowStages(bool areKnown)
{
    const PlunderRewardData* last = TableDataMgr::GetSinglePlunderRewardData(lastStage);
    if (!last) return;
    float won = areKnown ? float(PlunderDailyRewardModel::WinCount()) / float(last->num) : 0;
    plunderDailyStageProgress->SetValueWithOutAnimation(std::min(won, 1.f));
    for (size_t i = 0; i < plunderDailyRewardItemList.size(); i++) {
        auto stage = int32_t(i) + 1;
        const PlunderRewardData* row = TableDataMgr::GetSinglePlunderRewardData(stage);
        if (!row) continue;
        auto state = areKnown ? PlunderDailyRewardModel::StateOf(stage) : PlunderRewardState::RECEIVE;
        plunderDailyRewardItemList[i]->Refresh(stage, state, row->num, PlaceOf(*row), std::to_string(row->icon));
    }
}

void PlunderUICtrl::Event_ReceiveRewardClick(int32_t stage, PlunderRewardState state)
{
    if (state == PlunderRewardState::WAIT_RECEIVE) return PlunderDailyRewardModel::Receive(stage);
    const PlunderRewardData* row = TableDataMgr::GetSinglePlunderRewardData(stage);
    if (state != PlunderRewardState::lOCK || !row) return;
    using Model = PlunderDailyRewardModel;
    plunderDailyRewardShowItem->Show(
        PlaceOf(*row) - 50, {Format("goods_{0}", stage + 1), Model::First(row->evolvingGem)},
        {"icon_diamond", Model::First(row->gem)}, {std::to_string(row->icon), Model::First(row->itemNum)});
}

// ---- trophies, which raids of other players change too

void PlunderUICtrl::TrophiesChanged(int32_t before, std::optional<int32_t> beforeWeekEnd)
{
    const int32_t now = PlayerData::TrophyCount();
    if (!UIMgr::IsOpen(Name())) return;
    before = PlunderSettlementUI::TakeMissedChange().value_or(before);
    if (beforeWeekEnd && SegmentChangeUIModel::CanPlayAnimation(*beforeWeekEnd, now)) {
        if (PlunderUIModel::IsSearching()) return;  // the raid would close the window; the next lobby opens it
        Debug::Log("周赛结算段位变化");
        return SegmentChangeUI::Open(*beforeWeekEnd, SegmentChangeUI::Form::Week);
    }
    if (now == before || !SegmentChangeUIModel::CanPlayAnimation(before, now)) return;
    Debug::Log("掠夺段位变化");
    SegmentChangeUI::Open(before, SegmentChangeUI::Form::Raid);
}

// ---- the search

void PlunderUICtrl::OnPlunderButtonClick()
{
    PlunderUIModel::AskBeforeFight(Alive(this, [this] { StartPlunder(); }), true);
}

void PlunderUICtrl::StartPlunder()
{
    if (!PlunderUIModel::CheckReady()) return;
    if (PlunderUIModel::IsFirstRaid()) {
        ReportFirstLineUp();
    } else if (!PlunderUIModel::IsPaid() && !PlunderUIModel::CheckCanPay()) {
        return;
    }
    StartPlunderAnimation();
    PlunderUIModel::RequestPlunderData(Alive(this, [this] { CancelPlunderAnimation(); }));
}

void PlunderUICtrl::ReportFirstLineUp()
{
    if (PlayerProfile::LoadFristBattleNumber()) return;
    PlayerProfile::SaveFristBattleNumber(1);
    AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_PLUNDER_DRAGON_COUNT,
                                    std::to_string(CountOf(PlunderUIModel::BattleLineUpList())));
}

void PlunderUICtrl::StartPlunderAnimation()
{
    plunderStartMask->SetActive(true);
    matchingVFX->Set(0, "idle2", true);
    SetUsable(plunderArryGroup, false);
    Tweens::To(plunderArryGroup, Alpha, 0, 0.5f).Delay(0.1f);
    for (Node* card : {battleUI, defensiveUI}) Tweens::To(card, Scale, 0, 0.5f).Ease(useCurve);
    auto ready = [this] {
        SetUsable(plunderCancelGroup, true);
        PlunderUIModel::EndMinimumSearchTime();
        searchText = Run(PlayPlunderTextAnimation());
    };
    Tweens::To(plunderCancelGroup, Alpha, 1, 0.5f).Delay(0.3f).OnComplete(this, ready);
}

Routine PlunderUICtrl::PlayPlunderTextAnimation()
{
    for (size_t dots = 0;; dots = (dots + 1) % 4) {
        plunderCancelDesText->SetText(L10NMgr::GetText(searchingText) + std::string(dots, '.'));
        co_await Seconds(0.5);
    }
}

void PlunderUICtrl::CancelPlunderAnimation()
{
    InitAnimation();
    SetUsable(plunderArryGroup, false);
    Tweens::To(plunderArryGroup, Alpha, 1, 0.5f).From(0).OnComplete(this, [this] {
        SetUsable(plunderArryGroup, true);
    });
    for (Node* card : {battleUI, defensiveUI}) Tweens::To(card, Scale, 1, 0.5f).From(0).Ease(Ease::OutBack);
}

// Cancels the search and resets the lobby to its normal look.
void PlunderUICtrl::InitAnimation()
{
    PlunderUIModel::CancelSearch();
    searchText.Stop();
    plunderStartMask->SetActive(false);
    for (Group* group : {plunderArryGroup, plunderCancelGroup}) Tweens::Kill(group);
    SetUsable(plunderArryGroup, true);
    SetUsable(plunderCancelGroup, false);
    plunderArryGroup->alpha = 1;
    plunderCancelGroup->alpha = 0;
    matchingVFX->Set(0, "idle", true);
    for (Node* card : {battleUI, defensiveUI}) {
        Tweens::Kill(card);
        card->SetScale(1);
    }
}
