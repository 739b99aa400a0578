#include "engine/motion/Skeleton.h"
#include "engine/scene/Area.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// Shows the score of the run beside the player's best score.
class ChapterBillingGeneralInterface : public Component {
public:
    void Created() override;
    void PlayAnimation(bool isWon);

    Event<> Event_GeneralModelContinueButtonClick;

    Image *FIELD(baseScoreIcon), *FIELD(scoreIcon);
    Label *FIELD(baseScoreNameText), *FIELD(baseScoreValueText);
    Label *FIELD(scoreNameText), *FIELD(scoreValueText);
    Button* FIELD(continueButton);

private:
    void ScoreAnimation();
};
COMPONENT(ChapterBillingGeneralInterface)

void ChapterBillingGeneralInterface::Created()
{
    continueButton->click.Add(this, [this] {
        ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Billing_Click_Continue_Button");
        Event_GeneralModelContinueButtonClick.Raise();
    });
}

// Makes the label as wide as its number. A wider label would grow to one side and over the picture beside it.
static void FitToNumber(const Label& value)
{
    constexpr float left = 120, room = 8;
    float width = value.PreferredSize().x + room;
    value.node->area->SetSize({width, value.node->area->Size().y});
    Anchored.set(*value.node, {left + width / 2, Anchored.get(*value.node).y});
}

void ChapterBillingGeneralInterface::PlayAnimation(bool isWon)
{
    node->SetActive(true);
    baseScoreValueText->SetText(engine::ToText(ChapterModel::CurrentChapterInfo()->maximum_pass_count));
    scoreValueText->SetText(engine::ToText(ChapterModel::ChapterScore()));
    for (const Label* value : {baseScoreValueText, scoreValueText}) FitToNumber(*value);
    if (isWon) scoreValueText->SetText("0");  // ScoreAnimation counts up
    for (engine::Drawing* one : std::initializer_list<engine::Drawing*>{
             baseScoreIcon, scoreIcon, baseScoreNameText, baseScoreValueText, scoreNameText, scoreValueText}) {
        Tweens::Kill(one);
        Alpha.set(*one, isWon ? 0 : 1);
    }
    if (!isWon) return;
    continueButton->Rest();  // until it has popped up
    AnimMgr::PlayerChapterOverContinueButton(continueButton->node, Alive(this, [this] { ScoreAnimation(); }));
}

// The best score appears first, then the score of this run, which counts up.
void ChapterBillingGeneralInterface::ScoreAnimation()
{
    constexpr float quick = 0.115f;
    Node *best = baseScoreValueText->node, *now = scoreValueText->node;
    Sequence show;
    show.Append(Tweens::To(baseScoreIcon, Alpha, 1, quick)).Join(Tweens::To(baseScoreNameText, Alpha, 1, quick));
    show.Wait(0.2f);
    show.Append(Tweens::To(baseScoreValueText, Alpha, 1, quick)).Join(Tweens::To(best, Scale, 1.5f, quick));
    show.Append(Tweens::To(best, Scale, 1, 0.085f)).Wait(0.25f);
    show.Append(Tweens::To(scoreIcon, Alpha, 1, quick)).Join(Tweens::To(scoreNameText, Alpha, 1, quick));
    show.Wait(0.15f);
    show.Append(Tweens::To(scoreValueText, Alpha, 1, 0.235f)).Join(Tweens::To(now, Scale, 1.5f, 0.15f));
    show.Append(AnimMgr::PlayNumberAnimation(scoreValueText, 0, ChapterModel::ChapterScore(), 0.585f));
    show.Append(Tweens::To(now, Scale, 1, 0.165f));
}

// Shows the prize of a challenge stage that the player has won. It can be doubled for gems.
class ChapterBillingChallengeInterface : public Component {
public:
    void Created() override;
    void OpenInterface();

    Event<> Event_ChallengeContinueButtonClick;

    Canvas* FIELD(uiCanvas);
    std::vector<Image*> FIELD(rewardObjectImages);  // the second one appears when the prize is doubled
    Label *FIELD(rewardObjectNameText), *FIELD(priceText);
    GemBar* FIELD(gemBar);
    Button *FIELD(continueButton), *FIELD(doubleRewaredButton);

private:
    void Double();
    void SetDoubleButtonGrey(bool isGrey);
    void ShowPriceColor();
    Routine ShowSecondPrize();

    int32_t price = 0;
    std::vector<Tween> pulses;  // of the prizes, once they are doubled
};
COMPONENT(ChapterBillingChallengeInterface)

void ChapterBillingChallengeInterface::Created()
{
    doubleRewaredButton->click.Add(this, &ChapterBillingChallengeInterface::Double);
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPriceColor(); });
    gemBar->Event_OnClick.Add(this, [] {
        Debug::Log("Chapter Model  打开购买钻石页面");
        ShopWindow::Open(ShopTag::PaidGoodsShop);
    });
    continueButton->click.Add(this, [this] {
        ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Chapter_{0}_Billing_Click_Continue_Button");
        Debug::Log("继续进行下一步结束关卡");
        Event_ChallengeContinueButtonClick.Raise();
    });
}

void ChapterBillingChallengeInterface::OpenInterface()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_SHOW_BUY_DOUBLE_REWARD);
    node->SetActive(true);
    price = ChapterModel::DoublePrice();
    priceText->SetText(engine::ToText(price));
    SetDoubleButtonGrey(false);
    continueButton->interactable = true;
    for (Tween& pulse : pulses) pulse.Kill();
    pulses.clear();
    const int32_t prize = ChapterModel::StagePrize();
    for (size_t i = 0; i < rewardObjectImages.size(); i++) {
        Node* picture = rewardObjectImages[i]->node;
        Tweens::Kill(picture);
        picture->SetScale(1);
        Anchored.set(*picture, {0, Anchored.get(*picture).y});
        picture->SetActive(i == 0);
        rewardObjectImages[i]->sprite = UISpriteAtlasMgr::LoadSprite(prize);
    }
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(prize);
    rewardObjectNameText->SetText(row ? L10NMgr::GetText(row->name) : "");
    gemBar->RefreshValueWithoutAnimation();
    ActiveBars::Replace(gemBar);
}

void ChapterBillingChallengeInterface::SetDoubleButtonGrey(bool isGrey)
{
    doubleRewaredButton->interactable = !isGrey;
    SharedLooks::ChangeALLTextMaterial(doubleRewaredButton->node, isGrey);
    if (!isGrey) UIUtil::Tint(doubleRewaredButton->node->GetWithin<Image>(), Color::Hex(0x88A158));
    ShowPriceColor();
}

void ChapterBillingChallengeInterface::ShowPriceColor()
{
    bool isPaid = !doubleRewaredButton->interactable;
    PriceLook::TintedButton.Show(*priceText, isPaid || PlayerData::CurrentGem() >= price);
}

void ChapterBillingChallengeInterface::Double()
{
    if (!ChapterModel::DoubleStagePrize()) return ShopWindow::Open(ShopTag::PaidGoodsShop);
    if (ChapterModel::CurrentChapterInfo()->pass_count == 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_BUY_CHAPTER_5_DOUBLE_REWARED);
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_BUY_DOUBLE_REWARD);
    SetDoubleButtonGrey(true);
    Run(ShowSecondPrize());
}

// The second prize slides out from behind the first.
Routine ChapterBillingChallengeInterface::ShowSecondPrize()
{
    constexpr float RewardObject2_Init_X = 100;
    continueButton->interactable = false;
    float side = -RewardObject2_Init_X;
    for (Image* picture : rewardObjectImages) {
        picture->node->SetActive(true);
        Tweens::To(picture->node, Anchored.x, side, 0.3f);
        side = -side;
    }
    co_await Seconds(0.3);
    for (Image* picture : rewardObjectImages) {
        Sequence pulse;
        pulse.Wait(0.3f);
        AppendSteps(pulse, picture->node, Scale, {{1.3f, 0.75f}, {1, 0.75f}});
        pulses.push_back(pulse.Loops(-1));
        VFXMgr::PlayGetObject(picture->node->WorldPosition());
        VFXMgr::PlayShowObject(picture->node->WorldPosition(), uiCanvas->Order() + 1);
    }
    continueButton->interactable = true;
}

// The result page of a run: whether it was won, and what the player takes home from it.
class ChapterBillingPageUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    bool GoBack() override { return UIBase::GoBack(), true; }  // the buttons appear one after the other
    void Quit() override { GivePendingRewards(); }

    Node* FIELD(background);
    Image *FIELD(backgroundPart1_1), *FIELD(backgroundPart1_2), *FIELD(backgroundPart2);
    Node *FIELD(skeletonWinMR), *FIELD(skeletonLoseMR);
    engine::Skeleton *FIELD(skeletonGraphic_Win), *FIELD(skeletonGraphic_Faile);
    Node* FIELD(resultGroup);
    ChapterBillingGeneralInterface* FIELD(generalInterface);
    ChapterBillingChallengeInterface* FIELD(challengeInterface);
    ChapterBillingSelectRewardInterface* FIELD(selectRewardInterface);

private:
    Routine Reveal(bool isWon);
    void RefreshUI(bool isWon);
    void EventGeneralModelContinueButtonClick();
    void BackChapterSelect();
    void GivePendingRewards();

    bool isWon = false;
    bool hasGivenRewards = true;
};
COMPONENT(ChapterBillingPageUICtrl)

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

// Gives the player the chosen rewards once, whatever closes the page.
void ChapterBillingPageUICtrl::GivePendingRewards()
{
    if (std::exchange(hasGivenRewards, true)) return;
    VFXMgr::RemoveShowObject();
    ChapterModel::TakeChosen();
}
