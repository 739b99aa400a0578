#pragma once
#include "game/ui/UIBase.h"

class ChapterBillingChallengeInterface;
class ChapterBillingGeneralInterface;
class ChapterBillingSelectRewardInterface;
namespace engine {
class Skeleton;
}

// The result page of a run: whether it was won, and what the player takes home from it.
class ChapterBillingPageUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    bool GoBack() override { return UIBase::GoBack(), true; }  // the buttons appear one after the other
    void Quit() override;

    Node* background = nullptr;
    Image *backgroundPart1_1 = nullptr, *backgroundPart1_2 = nullptr, *backgroundPart2 = nullptr;
    Node *skeletonWinMR = nullptr, *skeletonLoseMR = nullptr;
    engine::Skeleton *skeletonGraphic_Win = nullptr, *skeletonGraphic_Faile = nullptr;
    Node* resultGroup = nullptr;
    ChapterBillingGeneralInterface* generalInterface = nullptr;
    ChapterBillingChallengeInterface* challengeInterface = nullptr;
    ChapterBillingSelectRewardInterface* selectRewardInterface = nullptr;

private:
    Routine Reveal(bool isWon);
    void RefreshUI(bool isWon);
    void EventGeneralModelContinueButtonClick();
    void BackChapterSelect();
    void GivePendingRewards();

    bool isWon = false;
    bool hasGivenRewards = true;
};
