#include "game/features/tutorial/TutorialMgr.h"

#include "engine/core/Game.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterRecords.h"
#include "game/features/tutorial/TutorialTipObject.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/MapMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(TutorialMgr)

using enum TutorialSection;
using Model = TutorialModel;

namespace {

struct State {
    bool isInit = false;  // the present map has loaded, and its tutorial steps were shown
};
PerGame<State> S;

struct Player {
    bool plunderExit = false;           // the player has just left a raid
    int32_t plunderFightingValue = -1;  // see SetPlunderFightingValue; -1 before the first raid
};
PerGame<Player, engine::Ends::WithPlayer> P;

// ---- the first merge

constexpr int32_t SAVE_MERGE = 20;
constexpr Point initEggPoints[] = {{8, 2}, {7, 3}, {7, 4}};  // the player drags the first one
constexpr Point eggsGoTo{7, 2};
constexpr int32_t beforeFirstGift = 1;  // 0 once the player has taken the first gift from the boat

// Whether an egg of the first merge is missing, or something that cannot be moved lies where they are to be merged.
bool IsInitEggsInvalid()
{
    const MapGrid* goal = MapMgr::GetMapGridData(eggsGoTo);
    bool isBlocked = goal && goal->entity && !goal->entity->BasicData().canDrag;
    return isBlocked || !std::ranges::all_of(initEggPoints, [](Point point) {
               const MapGrid* cell = MapMgr::GetMapGridData(point);
               return cell && cell->entity && cell->entity->Id() == TutorialMgr::EGG_ID;
           });
}

bool IsMerging() { return Model::IsTutorialUnlockAndNotComplete(Save) && Model::GetSectionIndex(Save) == SAVE_MERGE; }

// Ends the section of the first merge if the player has already got further, or if the eggs are no longer in place.
void RuntimeAdjustIndex()
{
    bool isLost = S().isInit && OnIsland() && Model::IsTutorialUnlockAndNotComplete(Save) && IsInitEggsInvalid();
    if (isLost) Debug::LogError("蛋不在初始位置, 跳过第一个教程");
    bool isAhead = PlayerData::TaskStar() >= 1 || ChapterRecords::LockedChaterStartIndex() >= 3;
    if (!(isLost || isAhead) || Model::IsTutorialComplete(Save)) return;
    Model::HideCurrentStep(Save);  // else the step would stay on the screen
    Model::Finish(Save);
    Model::Event_CheckTutorialState().Raise();
}

// ---- the first building

// Whether the player sees the object, with no button or bar of the screen in front of it.
bool IsInReach(const MapObject& object)
{
    const Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
    const Vec2 place = camera.WorldToScreen(object.body.HitPosition()), size = camera.PixelSize();
    return engine::Rect{0, 0, size.x, size.y}.Contains(place) && !FingerMgr::ReturnIsTouchOnUGUI(true, place);
}

// After the words about building, a hand drags from a dragon to a site. It waits while none is in reach, and is gone
// while the player holds a dragon or one builds.
void ShowHowToBuild()
{
    constexpr int32_t dragToSite = 20140;
    TutorialUIDataEditor* overlay = TutorialUIModel::OverlayOf(DailyChest);
    if (!overlay || overlay->TutorialId() > dragToSite) return;
    const auto& dragons = MapMgr::ActiveMonsterList();
    for (MapObject* one : dragons) one->ai.ResetIdleTimer();  // so that no idle dragon flies away from its lesson
    if (overlay->TutorialId() < dragToSite) return;
    const auto& sites = MapMgr::FoundationList();
    const bool isDone = std::ranges::any_of(dragons, [](const MapObject* one) {
        const StatusName status = one->CurrentStatus();
        return status == StatusName::Drag || status == StatusName::MoveToBuild || status == StatusName::Build;
    });
    const auto dragon = std::ranges::find_if(
        dragons, [](const MapObject* one) { return one->worker.CurrentAP() > 0 && IsInReach(*one); });
    const auto site = std::ranges::find_if(sites, [](const MapObject* one) { return IsInReach(*one); });
    const bool isDue = !isDone && dragon != dragons.end() && site != sites.end();
    overlay->move->SetActive(isDue);
    if (isDue) overlay->ChangeDragAnimation((*dragon)->body.HitPosition(), (*site)->body.HitPosition(), 0.9f);
}

// ---- which sections are open

void CheckPlunderTutorialIndex()
{
    Player& p = P();
    if (InRaid()) Model::UnLockTutorial(PlunderFighting);
    bool isBack = OnIsland() && p.plunderExit && Model::IsTutorialComplete(PlunderFighting);
    if (isBack && !Model::IsTutorialComplete(PlunderFail) && !Model::IsTutorialComplete(PlunderWin)) {
        Model::UnLockTutorial(p.plunderFightingValue != 0 ? PlunderWin : PlunderFail);
    }
    p.plunderExit = false;
}

void CheckTutorialState()
{
    // The saved progress has only indices. Finish sets the state of sections that are complete by their index.
    for (TutorialSection section : {Save, APNotEnough}) {
        if (Model::IsTutorialComplete(section)) Model::Finish(section);
    }
    if (!S().isInit) return;
    CheckPlunderTutorialIndex();
    if (!OnIsland()) return;
    if (!Model::IsTutorialComplete(Save)) {
        CameraGestureMgr::Instance()->MoveCameraInstant(MapMgr::Camera_InitPos);
        return Model::UnLockTutorial(Save);
    }
    Model::UnLockTutorial(DailyChest);
    if (!Model::IsTutorialComplete(Evilforest)) TutorialTipObject::ShowTip();
}

void CheckToShowTutorialUI()
{
    S().isInit = true;
    RuntimeAdjustIndex();
    CheckTutorialState();
    Model::CheckToShowTutorial();
    if (OnIsland() && Model::IsTutorialUnlockAndNotComplete(Evilforest)) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_3030);
    }
    bool isAfterRaid =
        Model::IsTutorialUnlockAndNotComplete(PlunderWin) || Model::IsTutorialUnlockAndNotComplete(PlunderFail);
    if (OnIsland() && isAfterRaid) AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_21140);
    TutorialMgr::Event_TutorialLoadOver().Raise();
}

void AfterIndexChange(int32_t index, TutorialSection section)
{
    constexpr int32_t EVOLUTIARY_OVER = 20010;
    if (Model::IsTutorialComplete(section)) TutorialUIModel::RecycleInstance(section);
    TutorialMgr::Event_TutorialLoadOver().Raise();
    if (section == PurificationHouse && index > EVOLUTIARY_OVER) UIMgr::ShowUI(UIDef::EvolutionGuideUI);
    if (Model::CheckAllTutorial()) TutorialMgr::Event_AllTutorialCompleted().Raise();
}

// The hint about the way home is shown only while the player is choosing a chapter.
void ShowStaminaHint()
{
    constexpr int32_t APNotEnough_Tip = 10020;
    bool isDue =
        Model::IsTutorialUnlockAndNotComplete(APNotEnough) && Model::GetSectionIndex(APNotEnough) == APNotEnough_Tip;
    bool isChoosing = GlobalVariable::GameState() == GameState::ChooseLevelMode;
    if (!isDue || isChoosing == TutorialUIModel::IsUIActive(APNotEnough)) return;
    isChoosing ? Model::ShowCurrentStep(APNotEnough) : Model::HideCurrentStep(APNotEnough);
}

void PanelChanged(const UIBase& panel, bool isShown)
{
    constexpr int32_t untilShown = 10000, untilHidden = 10010;
    if (panel.Name() == UIDef::APNotEnoughTutorialUI) Model::NextStep(APNotEnough, isShown ? untilShown : untilHidden);
}

}  // namespace

void TutorialMgr::Created()
{
    Model::Event_CheckTutorialState().Add(this, CheckTutorialState);
    Model::Event_RuntimeAdjustIndex().Add(this, RuntimeAdjustIndex);
    Model::Event_IndexChangeEnd().Add(this, AfterIndexChange);
    GlobalVariable::Event_GameStateChange().Add(this, [](GameState) {
        Model::HideAllSteps();
        Debug::LogFormat("当前玩家最大关卡数：{0}", ChapterRecords::LockedChaterStartIndex());
    });
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, CheckToShowTutorialUI);
    CameraGestureMgr::Event_CheckTutorailOver().Add(this, [] { return Model::IsTutorialComplete(Save); });
    PlayerData::Event_LevelChanged().Add(this, [](int32_t level) {
        if (level == 2) AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_30);
    });
    UIMgr::Event_UIShow().Add(this, [](UIBase* panel) { PanelChanged(*panel, true); });
    UIMgr::Event_UIHide().Add(this, [](UIBase* panel) { PanelChanged(*panel, false); });
}

void TutorialMgr::Update()
{
    if (!S().isInit) return;
    bool isLost = OnIsland() && Model::IsTutorialUnlockAndNotComplete(Save) && IsInitEggsInvalid();
    if (isLost) {
        Debug::LogError("蛋不在初始位置, 跳过第一个教程");
        Model::SkipChooseTutorial(Save);
        TutorialUIModel::RecycleInstance(Save);
        CheckToShowTutorialUI();
    }
    if (OnIsland() && IsMerging()) {
        // The player or something else may have moved the camera away from the eggs.
        CameraGestureMgr::Instance()->MoveCameraInstant(MapMgr::Camera_InitPos);
        TutorialUIModel::ChangDragAnimation(Save, MapMgr::GetWorldPosByPointCenter(initEggPoints[0]),
                                            MapMgr::GetWorldPosByPointCenter(eggsGoTo), 0.7f);
    }
    ShowHowToBuild();
    constexpr int32_t giftFromTheBoat = 21010, untilAdventuresOpen = 20240;
    const bool isAtTheBoat = Model::GetSectionIndex(DailyChest) == giftFromTheBoat;
    if (isAtTheBoat && PlayerProfile::LoadDailyTreasureState() != beforeFirstGift) {
        Model::NextStep(DailyChest, giftFromTheBoat);  // he may have taken the gift before the lesson about it
    }
    if (OnIsland() && PlayerData::Level() >= unlockChapterLevel) Model::NextStep(DailyChest, untilAdventuresOpen);
    ShowStaminaHint();
    TutorialUIModel::ShowWaitingSteps();
}

void TutorialMgr::RestInitValue() { S().isInit = false; }

void TutorialMgr::Hear(const Deed& deed)
{
    if (!OnIsland()) return;
    constexpr int32_t Evilforest_Wait = 13000;
    if (deed.what == Deed::AreaOpened) Model::NextStep(Evilforest, Evilforest_Wait);
    if (deed.what == Deed::MadeByMerge && deed.id == DRAGON_ID) Model::NextStep(Save, SAVE_MERGE);
    if (deed.what == Deed::Created && deed.id == MapObject::OBJECT_ID_DAILY_CHEST_ITEM) RecycleTreasureUI();
}

bool TutorialMgr::CanDrag(Point cell) { return !IsMerging() || cell == eggsGoTo; }

// Many players drag the first egg onto the others, or to another side of them.
Point TutorialMgr::DragTarget(Point cell)
{
    auto isBeside = [cell](Point egg) { return std::abs(cell.x - egg.x) + std::abs(cell.y - egg.y) < 2; };
    return IsMerging() && (isBeside(initEggPoints[1]) || isBeside(initEggPoints[2])) ? eggsGoTo : cell;
}

bool TutorialMgr::openDailyReward()
{
    return Model::IsTutorialComplete(DailyChest) || PlayerProfile::LoadDailyTreasureState() != beforeFirstGift ||
           PlayerData::Level() > 2;
}

void TutorialMgr::RecycleTreasureUI() { PlayerProfile::SaveDailyTreasureState(0); }

// ---- the first raid

void TutorialMgr::RaidsOpened()
{
    bool isReady = int32_t(MapMgr::AllBaseCampMonsterDic().Size()) > PlunderMonsterMount;
    if (isReady && PlayerData::Level() >= unlockPlunderLevel) Model::UnLockTutorial(UnlockingPlunder);
    if (Model::IsTutorialUnlockAndNotComplete(UnlockingPlunder)) {
        AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_14035);
    }
}

void TutorialMgr::SwitchPlunderLineUpTutorialIndex(int32_t filled, int32_t offered)
{
    constexpr int32_t first = 14060, full = 14110, places = 5;
    if (Model::IsTutorialComplete(UnlockingPlunder)) return;
    Debug::Log(engine::ToText(filled));
    if (filled < 0 || filled > places) return;
    Model::SetStep(UnlockingPlunder, filled < places && offered > filled ? first + filled * 10 : full);
}

namespace {

// Steps of the first raid. The player first learns to drag dragons into the raid, and then to choose them with a tap.
constexpr int32_t dragADragon = 21030, dragWithoutHint = 21040, hasDragged = 21050, lastDragStep = 21060;
constexpr int32_t firstTapStep = 21070, dragonIsChosen = 21080, noMore = 21110, lastStep = 21120;

// The step with a hand that points at the dragon at this place of the line-up; -1: no dragon is left to send. The step
// for the first place comes last in the table.
int32_t StepOf(int32_t slot)
{
    constexpr int32_t steps[] = {lastStep, firstTapStep, 21090, 21100, noMore};
    return slot == -1 ? noMore : size_t(slot) < std::size(steps) ? steps[slot] : 0;
}

}  // namespace

void TutorialMgr::SwitchingPlunderState(int32_t phase, int32_t slot)
{
    enum { SafetyPeriod = 1, BattlePeriod = 3 };
    if (Model::IsTutorialComplete(PlunderFighting)) return;
    if (phase == SafetyPeriod && Model::GetSectionIndex(PlunderFighting) < dragADragon)
        Model::SetStep(PlunderFighting, dragADragon);
    int32_t step = StepOf(slot);
    if (phase != BattlePeriod || Model::GetSectionIndex(PlunderFighting) > lastDragStep || !step) return;
    Model::SetStep(PlunderFighting, step);
    if (step == noMore) StopPlunderFightingTutorial();
}

void TutorialMgr::ChoiceBattleMonster(int32_t slot)
{
    int32_t index = Model::GetSectionIndex(PlunderFighting), step = StepOf(slot);
    if (Model::IsTutorialComplete(PlunderFighting)) return;
    if (index == dragWithoutHint) return Model::NextStep(PlunderFighting, dragWithoutHint);
    if (index < firstTapStep || !step) return;
    Model::SetStep(PlunderFighting, step);
    if (step == noMore) Model::SkipChooseTutorial(PlunderFighting);
}

void TutorialMgr::OnDragEnd()
{
    const int32_t index = Model::GetSectionIndex(PlunderFighting);
    Debug::Log(engine::ToText(index));
    if (index == dragADragon) Model::SetStep(PlunderFighting, hasDragged);
}

void TutorialMgr::PutMonsterIntoScene()
{
    if (Model::IsTutorialComplete(PlunderFighting) || Model::GetSectionIndex(PlunderFighting) < firstTapStep) return;
    Model::SetStep(PlunderFighting, dragonIsChosen);
}

void TutorialMgr::StopPlunderFightingTutorial() { Model::NextStep(PlunderFighting, noMore); }

void TutorialMgr::StopFinghtTutorial()
{
    FinishFighting();
    P().plunderExit = true;  // last, because the end of a section clears it
}

void TutorialMgr::FinishFighting()
{
    if (Model::IsTutorialComplete(PlunderFighting)) return;
    Model::SetStep(PlunderFighting, lastStep);
    Model::NextStep(PlunderFighting, lastStep);
    // A newer table may have further steps.
    if (!Model::IsTutorialComplete(PlunderFighting)) Model::SkipChooseTutorial(PlunderFighting);
}

void TutorialMgr::SetPlunderFightingValue(int32_t value) { P().plunderFightingValue = value; }
