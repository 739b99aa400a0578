#include "game/features/festivals/MajorFestivalsLotteryUI.h"

#include <network.pb.h>

#include "engine/motion/Skeleton.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Timer.h"
#include "game/features/festivals/LotteryMachine.h"
#include "game/features/festivals/MajorFestivalsBuyTicket.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlunderRewardUI.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

using namespace GameProto;
using Model = MajorFestivalsLotteryModel;

// A stage beside the points bar of the festival's lottery: the points that it takes, and its reward.
class StageRewardItem : public Component {
public:
    void Created() override;

    void SetData(int32_t needed, int32_t reward, int32_t count);
    void SetReceived(bool isReceived) { received->SetActive(isReceived); }

private:
    CommonItemFrame* FIELD(rewardFrame);
    Button* FIELD(rewardButton);
    std::vector<Image*> FIELD(rewardIcon);
    Label *FIELD(rewardCount), *FIELD(needCount);
    Node* FIELD(received);

    int32_t rewardID = 0;
};
COMPONENT(StageRewardItem)

void StageRewardItem::Created()
{
    rewardButton->click.Add(this, [this] { MapObjectMsgUI::Open(rewardID); });
}

void StageRewardItem::SetData(int32_t needed, int32_t reward, int32_t count)
{
    rewardID = reward;
    for (Image* icon : rewardIcon) icon->sprite = SharedLooks::GetMonsterAvatar(reward);
    rewardCount->SetText(count > 1 ? Format("x{0}", count) : "");
    needCount->SetText(engine::ToText(needed));
    rewardFrame->RefreshUI(reward, {.monsterAvatar = true});
}

// The bar with the points of the festival's lottery, and the stages along it.
class StageRewardSubView : public Component {
public:
    void Created() override;
    void LateUpdate() override { currentProgressText->node->SetWorldPosition(textPosition->WorldPosition()); }

    void Initialize();             // with the stages of the month
    void PlayProgressAnimation();  // after a draw

private:
    void RefreshStageRewardValue();
    void RefreshLotteryProgress(bool animation);

    VeliskSlider* FIELD(currentProgress);
    Label* FIELD(currentProgressText);
    std::vector<StageRewardItem*> FIELD(rewardItemList);
    Node *FIELD(fillArea), *FIELD(textPosition), *FIELD(vfxPosition);
};
COMPONENT(StageRewardSubView)

namespace {

constexpr float sliver = 0.04f;  // minimum fill of the bar, even at 0 points

// Three values for each stage: its points, and the id and number of its reward.
const std::vector<int32_t>& StageValues()
{
    static const std::vector<int32_t> none;
    const LotteryData* table = Model::Table();
    return table ? table->stageOutput : none;
}

// The points of the last stage, at which the bar is full.
float Whole() { return StageValues().size() < 3 ? 1 : float(StageValues()[StageValues().size() - 3]); }

}  // namespace

void StageRewardSubView::Created()
{
    Model::Event_StageRewardReciveCountChange().Add(this, &StageRewardSubView::RefreshStageRewardValue);
}

void StageRewardSubView::Initialize()
{
    const float height = Size.get(*fillArea).x;  // the upright bar is as high as fillArea is wide
    constexpr float rowBelowMark = 32;           // each mark shows its row this far below its own position
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        bool isThere = i * 3 + 2 < StageValues().size();
        Node* mark = rewardItemList[i]->node;
        mark->SetActive(isThere);
        if (!isThere) continue;
        rewardItemList[i]->SetData(StageValues()[i * 3], StageValues()[i * 3 + 1], StageValues()[i * 3 + 2]);
        Anchored.y.set(*mark, -height / 2 + rowBelowMark + float(StageValues()[i * 3]) / Whole() * height);
    }
    RefreshStageRewardValue();
    RefreshLotteryProgress(false);
}

void StageRewardSubView::RefreshStageRewardValue()
{
    for (size_t i = 0; i < rewardItemList.size(); i++) {
        rewardItemList[i]->SetReceived(int32_t(i) < Model::StageReceivedCount());
    }
}

void StageRewardSubView::RefreshLotteryProgress(bool animation)
{
    float share = std::clamp(float(Model::LotteryCount()) / Whole(), sliver, 1.f);
    currentProgressText->SetText(engine::ToText(Model::LotteryCount()));
    animation ? currentProgress->SetValue(share) : currentProgress->SetValueWithOutAnimation(share);
}

void StageRewardSubView::PlayProgressAnimation()
{
    auto sparks = [this] {
        if (node->IsActiveInTree()) VFXMgr::PlayLotteryProgressVFX(vfxPosition->WorldPosition());
    };
    Timer::AddDelayFunc(0.3f, Alive(this, sparks));
    Timer::AddDelayFunc(1, Alive(this, [this] { RefreshLotteryProgress(true); }));
}

COMPONENT(MajorFestivalsLotteryUI)

namespace {

// The skeletons of two kinds of dragons have their middle elsewhere.
Vec2 PlaceOfDragon(int32_t objectType)
{
    return objectType == 585 ? Vec2(0, 36) : objectType == 575 ? Vec2(12, 27) : Vec2();
}

}  // namespace

void MajorFestivalsLotteryUI::OnCreate()
{
    buyTicketButton->click.Add(this, [this] { majorFestivalsBuyTicket->InitUI(); });
    lotteryOneButton->click.Add(this, [this] { Draw(LOTTERY_NORMAL_TYPE); });
    lotteryTenButton->click.Add(this, [this] { Draw(LOTTERY_SENIOR_TYPE); });
    showAllRewardButton->click.Add(this, &MajorFestivalsLotteryUI::OnShowAllRewardButtonClick);
    auto explain = [this](size_t prize, Button* button) {
        button->click.Add(this, [prize] {
            const LotteryData* table = Model::Table();
            if (table) MapObjectMsgUI::Open(table->grandPrize.at(prize));
        });
    };
    explain(0, leftMapObjectIconButton);
    explain(1, mindMapObjectIconButton);
    explain(2, rightMapObjectIconButton);
    Model::Event_RefreshData().Add(this, &MajorFestivalsLotteryUI::RefreshUI);
}

void MajorFestivalsLotteryUI::OnShow()
{
    UIBase::OnShow();
    isDrawing = false;
    lotteryMachine->node->SetActive(false);
    majorFestivalsBuyTicket->node->SetActive(false);
    std::string ticket = Format("4_{0:D2}", MajorFestivalsModel::GloryMonth());
    for (Image* image : ticketImages) image->sprite = Sprites::Get(ticket);
    stageGiftRewardItem->Initialize();
    RefreshRewardList();
    RefreshUI();
    PlayAmbientAnimations();
}

void MajorFestivalsLotteryUI::RefreshUI()
{
    const LotteryData* table = Model::Table();
    if (!table) return;
    LotteryTicketMountText->SetText(engine::ToText(Model::TicketMount()));
    for (auto [label, price] :
         {std::pair(lotteryOneText, table->costLottery), std::pair(lotteryTenText, table->lcLottery)}) {
        label->SetText(Format("x{0}", price));
        inTickets.Show(*label, Model::TicketMount() >= price);
    }
}

void MajorFestivalsLotteryUI::RefreshRewardList()
{
    const LotteryData* table = Model::Table();
    if (!table || table->grandPrize.size() < 3) return;
    const int32_t tenBringAGoodPrize = MajorFestivalsModel::GetTextID(31200027);
    tenDesText->SetText(tenBringAGoodPrize);
    const Prize prizes[] = {
        {leftMapObjectIconButton, leftRewardNameText, leftRewardLevelText, leftRaityImage, 160},
        {mindMapObjectIconButton, mindRewardNameText, mindRewardLevelText, mindRaityImage, 180},
        {rightMapObjectIconButton, rightRewardNameText, rightRewardLevelText, rightRaityImage, 140},
    };
    for (size_t i = 0; i < std::size(prizes); i++) {
        const Prize& prize = prizes[i];
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(table->grandPrize[i]);
        if (!row) continue;
        auto* image = prize.icon->node->Find("ButtonAnimation")->Get<Image>();
        UIUtil::SetSpritePreserveAspectAndSize(image, ComUtil::GetSprite(row->id), {prize.room, prize.room});
        prize.name->SetText(row->name);
        prize.level->SetText(Format("LV.{0}", row->level));
        prize.rarity->sprite = SharedLooks::GetMapobjectQualityIcon(row->rarity);
    }
    // A dragon in the middle is shown as an animated skeleton instead of a picture.
    const MapObjectData* middle = TableDataMgr::GetSingleMapObjectData(table->grandPrize[1]);
    bool isDragon = middle && middle->illustration == int32_t(Handbook::Monster) && middle->detachGrid;  // not an egg
    mindSkeleton->node->SetActive(isDragon);
    mindMapObjectIconButton->node->Find("ButtonAnimation")->SetActive(!isDragon);
    if (!isDragon) return;
    mindMapObjectIconButton->node->area->SetAnchored(PlaceOfDragon(middle->objectType));
    AnimMgr::LoadInitMonsterSkeleton(mindSkeleton, middle->id);
}

// ---- a draw

void MajorFestivalsLotteryUI::Draw(Play_lottery_type type)
{
    if (isDrawing || lotteryMachine->node->IsActive() || !Model::Table()) return;
    if (!Model::CanDraw(type)) return majorFestivalsBuyTicket->InitUI();
    auto answered = [this](const std::optional<Model::Won>& won) {
        isDrawing = false;
        if (!won) return;
        RefreshUI();
        PlayMachine(*won);
    };
    isDrawing = Model::Draw(type, Alive(this, answered));
}

void MajorFestivalsLotteryUI::PlayMachine(std::vector<ShowObjectData> won)
{
    if (!node->IsActiveInTree()) return ShowWon(won);
    lotteryMachine->StartPlay(Alive(this, [this, won] { ShowWon(won); }));
}

void MajorFestivalsLotteryUI::ShowWon(const std::vector<ShowObjectData>& won)
{
    auto* popup = CommonObjectMgr::GetObjectCtrl();
    std::function<void()> progress = Alive(this, [this] { stageGiftRewardItem->PlayProgressAnimation(); });
    auto seen = [popup, progress] {
        auto stage = MonthlyActivityModel::TakeStageReward();
        if (!stage) return progress();
        popup->ShowUI(*stage, progress, GetObjectUICtrl::Rarity::Show, GetObjectUIType::BigSceneReward);
    };
    popup->ShowUI(won, seen, GetObjectUICtrl::Rarity::Show);
}

void MajorFestivalsLotteryUI::OnShowAllRewardButtonClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_LOTTERY_UI_SHOW_REWARD_ITEM_INFO);
    const LotteryData* table = Model::Table();
    if (!table) return;
    PlunderRewardUI::Items all;
    for (const LotteryItemData& one : table->showOutput.lotteryItemDatas) all[one.itemId] += one.count;
    PlunderRewardUI::Open(Words::AllPrizes, all);
}

// ---- animations that run all the time

void MajorFestivalsLotteryUI::PlayAmbientAnimations()
{
    allRewardsHop.Stop();
    allRewardsHop = Run(Hop(showAllRewardAnimation, -337.6f, -312.6f));
    prizeHop.Stop();
    if (!mindSkeleton->node->IsActive()) prizeHop = Run(Hop(mindMapObjectIconButton->node, 0, 20));
    for (Node* rays : {rotationImage.front(), mindRotationImage.front()}) {
        Tweens::Kill(rays);
        Tweens::To(rays, engine::RotationMode::Added, -359, 9).Ease(Ease::Linear).Loops(-1);
    }
    blinking.Stop();
    blinking = Run(BlinkDots());
}

// The node hops twice and rests, again and again.
Routine MajorFestivalsLotteryUI::Hop(Node* node, float low, float high)
{
    while (true) {
        AnimMgr::PlayBounceAnimation(node, low, high);
        co_await Seconds(0.5f);
        AnimMgr::PlayBounceAnimation(node, low, high);
        co_await Seconds(2);
    }
}

Routine MajorFestivalsLotteryUI::BlinkDots()
{
    const auto dots = dotPanel->GetAllWithin<Image>();
    for (size_t phase = 0;; phase++) {
        for (size_t i = 0; i < dots.size(); i++) {
            dots[i]->sprite = Sprites::Get((i + phase) % 2 ? "MF_lottery_dot1" : "MF_lottery_dot2");
            if (phase % 2) dots[i]->SetColor(Color().WithAlpha(i % 2 ? 1 : 0.7f));
        }
        co_await Seconds(0.25f);
    }
}
