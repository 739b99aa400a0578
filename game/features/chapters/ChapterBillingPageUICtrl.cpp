#include "game/features/chapters/ChapterBillingPageUICtrl.h"

#include "engine/motion/Skeleton.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/features/chapters/ChapterBillingChallengeInterface.h"
#include "game/features/chapters/ChapterBillingGeneralInterface.h"
#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/ChapterRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterBillingPageUICtrl, UIBase, background, backgroundPart1_1, backgroundPart1_2, backgroundPart2,
       skeletonWinMR, skeletonLoseMR, skeletonGraphic_Win, skeletonGraphic_Faile, resultGroup, generalInterface,
       challengeInterface, selectRewardInterface)

void ChapterBillingPageUICtrl::OnCreate()
{
    generalInterface->Event_GeneralModelContinueButtonClick.Add(
        this, &ChapterBillingPageUICtrl::EventGeneralModelContinueButtonClick);
    challengeInterface->Event_ChallengeContinueButtonClick.Add(this, [this] {
        Debug::Log("关卡挑战模式结算后点击 继续按钮");
        BackChapterSelect();
    });
    selectRewardInterface->Event_SelectRewardContinueButtonClick.Add(this, [this] {
        Debug::Log("选择奖励页面奖励选择完点击了继续按钮");
        BackChapterSelect();
    });
}

void ChapterBillingPageUICtrl::OnShow()
{
    UIBase::OnShow();
    if (!ChapterModel::CurrentChapterInfo()) return;
    int32_t chapter = MapMgr::CurrentChapterIndex();
    // SelfEvent lists the beginning and the end of each of the first five chapters in turn.
    if (chapter <= 5 && ChapterModel::CurrentChapterInfo()->pass_count == 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent(int32_t(SelfEvent::FIRST_END_CHAPTER_1) + 2 * (chapter - 1)));
    }
    for (Node* one : {skeletonWinMR, skeletonLoseMR, generalInterface->node, challengeInterface->node,
                      selectRewardInterface->node}) {
        one->SetActive(false);
    }
    resultGroup->SetActive(true);
    hasGivenRewards = false;
    isWon = ChapterModel::ChapterStatus() == ChapterState::ChapterSuccess;
    Run(Reveal(isWon));
}

Routine ChapterBillingPageUICtrl::Reveal(bool isWon)
{
    // The parts of the picture for a lost run are numbered the other way round.
    auto show = [](Image* image, const char* sprite) { image->sprite = UISpriteAtlasMgr::LoadSprite(sprite); };
    show(backgroundPart1_1, isWon ? "chapter_win_bg_part1" : "chapter_faile_bg_part2");
    show(backgroundPart1_2, isWon ? "chapter_win_bg_part1_right" : "chapter_faile_bg_part2_right");
    show(backgroundPart2, isWon ? "chapter_win_bg_part2" : "chapter_faile_bg_part1");
    isWon ? SoundMgr::PlaySuccess() : SoundMgr::PlayFailure();
    AnimMgr::PlayChapterOverBackGroundAnimation(background, {});
    co_await Seconds(0.25);

    engine::Skeleton* figure = isWon ? skeletonGraphic_Win : skeletonGraphic_Faile;
    (isWon ? skeletonWinMR : skeletonLoseMR)->SetActive(true);
    float length = figure->Set(0, "idle", false).Length();
    co_await Seconds(length);
    if (isWon) VFXMgr::PlayPassChapterVFX(figure->node->WorldPosition() + Vec3(0, 2.5f));
    RefreshUI(isWon);
}

void ChapterBillingPageUICtrl::RefreshUI(bool isWon)
{
    if (isWon && ChapterModel::IsChallengeChaper()) {
        challengeInterface->OpenInterface();
    } else {
        generalInterface->PlayAnimation(isWon);
    }
}

void ChapterBillingPageUICtrl::EventGeneralModelContinueButtonClick()
{
    Debug::Log("普通模式结算的时候进行继续按钮点击");
    if (!isWon || ChapterModel::CurrentLevelData()->chestList.empty()) {
        BackChapterSelect();
    } else {
        resultGroup->SetActive(false);
        selectRewardInterface->InitData();
    }
    ChapterModel::SetChapterStatus(ChapterState::ChapterEnd);
}

void ChapterBillingPageUICtrl::BackChapterSelect()
{
    int32_t stageReward = ChapterModel::Chosen().stageReward;  // Hide clears it
    Hide();
    UIMgr::HideUI(UIDef::ChapterSceneUI);
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    if (stageReward) CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = stageReward, .count = 1}});
}

void ChapterBillingPageUICtrl::OnHide()
{
    GivePendingRewards();
    UIBase::OnHide();
}

void ChapterBillingPageUICtrl::Quit() { GivePendingRewards(); }

// Gives the player the chosen rewards once, whatever closes the page.
void ChapterBillingPageUICtrl::GivePendingRewards()
{
    if (std::exchange(hasGivenRewards, true)) return;
    VFXMgr::RemoveShowObject();
    ChapterModel::TakeChosen();
}
