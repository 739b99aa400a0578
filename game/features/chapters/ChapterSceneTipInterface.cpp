#include "game/features/chapters/ChapterSceneTipInterface.h"

#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(ChapterSceneDialog)
COMPONENT(ChapterSceneAddTimeAndChallengeFaileInterface)
COMPONENT(ChapterSceneExitInterface)
COMPONENT(ChapterSceneChallengeAskExitInterface)
COMPONENT(ChapterSceneResetInterface)
COMPONENT(ChapterSceneCheckPassingTaskInterface)
COMPONENT(ChapterSceneTipInterface)

constexpr int32_t littleLongerText = 21900002;
constexpr int32_t moreTimeText = 22000002;
constexpr int32_t continueForSecondsText = 21900003;
constexpr int32_t moreSecondsText = 22000003;
constexpr int32_t goalText = 27100002;

void ChapterSceneDialog::Open()
{
    ChapterModel::PauseRun();
    node->SetActive(true);
    PlayUIAnimation(background, UIAnimationEnum::Appear);
}

void ChapterSceneDialog::Close()
{
    node->SetActive(false);
    ChapterModel::ResumeRun();
}

void ChapterSceneDialog::HandOver(ChapterSceneDialog& next)
{
    node->SetActive(false);
    next.Open();
}

// ---- more time

void ChapterSceneAddTimeAndChallengeFaileInterface::Created()
{
    closeButton->click.Add(this, [this] {
        if (TakesTaps()) ResumeOrFail();
    });
    buyButton->click.Add(this, [this] {
        if (TakesTaps()) Buy();
    });
}

void ChapterSceneAddTimeAndChallengeFaileInterface::FirstEnabled()
{
    AnimMgr::PlayRayRotationAnimation({light1, light2, light3, iconImage->node});
}

void ChapterSceneAddTimeAndChallengeFaileInterface::Open(ChapterSceneAddTimeType type)
{
    bool hasFailed = type == ChapterSceneAddTimeType::ChallengeFaile;
    addTimeTitle->node->SetActive(!hasFailed);
    challengeFaileTitle->node->SetActive(hasFailed);
    desText->SetText(hasFailed ? littleLongerText : moreTimeText);
    buyText->SetText(hasFailed ? continueForSecondsText : moreSecondsText, ChapterModel::AddTimeValue());
    const int32_t price = ChapterModel::CurrentChapterAddTimePrice();
    priceText->SetText(engine::ToText(price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, price, priceText);
    // When the time runs out, the dialog opens under a finger that taps the island, so taps count only after a second.
    tapsFrom = Time::RealTime() + (ChapterModel::IsTimeUp() ? 1 : 0);
    ChapterSceneDialog::Open();
}

void ChapterSceneAddTimeAndChallengeFaileInterface::Buy()
{
    if (ChapterModel::IsGoalReached()) return Close();  // a merge has ended while the dialog was open
    if (!ChapterModel::BuyTime()) {
        Debug::Log("Chapter Model -->>>>No Gem So Open Gem Shop");
        return Event_AddDiamond.Raise();
    }
    SoundMgr::PlayMoreTime();
    Event_Bought.Raise(*iconImage);
    ResumeOrFail();
}

// Closes the dialog. The run is lost if the time has run out and the player has not bought more.
void ChapterSceneAddTimeAndChallengeFaileInterface::ResumeOrFail()
{
    Close();  // resumes the run, which may be won at once
    if (ChapterModel::IsTimeUp() && ChapterModel::IsRunning())
        ChapterModel::SetChapterStatus(ChapterState::ChapterFailed);
}

// ---- leaving the run

void ChapterSceneExitInterface::Created()
{
    cancelButton->click.Add(this, [this] {
        Debug::Log("Chapter Model Cancel Exit Chapter");
        Close();
    });
    returnCampButton->click.Add(this, [this] {
        KeepAndLeave(ChapterModel::ChapterSceneBackBaseCamp);
        Debug::Log("Chapter Model Return Cmap");
    });
    worldMapButton->click.Add(this, [this] {
        KeepAndLeave(ChapterModel::ChapterSceneBackChapterSelect);
        Debug::Log("Chapter Model In ChapterSelectUI");
    });
}

void ChapterSceneExitInterface::KeepAndLeave(void (*leave)())
{
    if (!ChapterModel::KeepRun()) return Close();
    node->SetActive(false);
    leave();
}

void ChapterSceneChallengeAskExitInterface::Created()
{
    for (Node* light : {timeLight1, boxLight1}) AnimMgr::PlayRayRotationAnimation({.light1 = light});
    for (Node* icon : {timeIcon, boxIcon}) AnimMgr::PlayRayRotationAnimation({.item = icon});
}

void ChapterSceneResetInterface::Created()
{
    cancelButton->click.Add(this, [this] { Close(); });
    resetButton->click.Add(this, [this] {
        Debug::Log("重置关卡并回到选关页面");
        node->SetActive(false);
        ChapterModel::GiveUpRun();
    });
}

// ---- the goal

void ChapterSceneCheckPassingTaskInterface::FirstEnabled()
{
    AnimMgr::PlayRayRotationAnimation({.light1 = light1, .light3 = light3, .item = iconImage->node});
}

void ChapterSceneCheckPassingTaskInterface::Created()
{
    closeButton->click.Add(this, [this] {
        ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Pass_Task_UI_Close");
        Close();
        Event_HideUI.Raise();
    });
}

void ChapterSceneCheckPassingTaskInterface::Enabled()
{
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    const MapObjectData* goal = chapter ? TableDataMgr::GetSingleMapObjectData(chapter->finishCondition) : nullptr;
    if (!goal) return;
    desText->SetText(goalText, L10NMgr::GetText(goal->name), goal->level);
    iconImage->sprite = UISpriteAtlasMgr::LoadSprite(goal->id);
    countText->SetText(Format("x{0}", chapter->needCount));
    timeGroup->SetActive(ChapterModel::IsChallengeChaper());
    timeText->SetText(TimeUtil::ConvertSecondsToDateTimeString(ChapterModel::TotalTimeCount()));
}

// ---- how one dialog leads to another

void ChapterSceneTipInterface::Created()
{
    exitInterface->resetButton->click.Add(this, [this] {
        exitInterface->HandOver(*resetInterface);
        Debug::Log("Chapter Model Reset Chapter");
    });
    challengeAskExitInterface->exitButton->click.Add(this, [this] {
        Debug::Log("确定退出游戏，进入退出页面");
        challengeAskExitInterface->HandOver(*exitInterface);
    });
    challengeAskExitInterface->addTimeButton->click.Add(this, [this] {
        challengeAskExitInterface->node->SetActive(false);
        addTimeInterface->Open(ChapterSceneAddTimeType::ChallengeFaile);
    });
    // On the same click, ChapterSceneUICtrl opens the shop.
    challengeAskExitInterface->addItemButton->click.Add(this,
                                                        [this] { challengeAskExitInterface->node->SetActive(false); });
}

std::array<const ChapterSceneDialog*, 5> ChapterSceneTipInterface::All() const
{
    return {addTimeInterface, exitInterface, challengeAskExitInterface, resetInterface, checkTaskInterface};
}

void ChapterSceneTipInterface::Initialze()
{
    for (const ChapterSceneDialog* dialog : All()) dialog->node->SetActive(false);
}

bool ChapterSceneTipInterface::IsAnyOpen() const
{
    return std::ranges::any_of(All(), [](const ChapterSceneDialog* dialog) { return dialog->node->IsActive(); });
}

void ChapterSceneTipInterface::ShowBackBaseCampInterface()
{
    ChapterModel::IsChallengeChaper() ? challengeAskExitInterface->Open() : exitInterface->Open();
}
