#include "game/features/activities/ActivityTaskUI.h"

#include <game_data.pb.h>

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "engine/ui/Layout.h"
#include "game/core/Debug.h"
#include "game/core/SharedTexts.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/BasicExchangeActivityUI.h"
#include "game/features/activities/DiamondExchangeActivityUI.h"
#include "game/features/activities/HighPurificationActivityUI.h"
#include "game/features/activities/RedeemActivityUI.h"
#include "game/features/activities/RewardPoolActivityUI.h"
#include "game/map/MapMgr.h"
#include "game/purse/ActivityNormolRewardItem.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using namespace GameProto;

// A row in the list of activities: the name, the picture and the time that is left.
class ActivityTaskItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Update() override;

    void Show(ActivityTaskUIModel::Activity activity, bool isSelected);
    void PlayCollectAnimation();  // lights up a row that the player has just chosen

    Event<const ActivityTaskUIModel::Activity&> Event_ActivityTaskChoiceButtonClick;

private:
    Button* FIELD(choiceButton);
    Image *FIELD(choiceImage), *FIELD(choiceButtonImage), *FIELD(arrowImage);
    Node *FIELD(redDotImage), *FIELD(timeBGImage);
    Label *FIELD(activityNameText), *FIELD(timeText);
    ActivityTaskUIModel::Activity data;
};
COMPONENT(ActivityTaskItem)

namespace {

constexpr Color normolColor = Color::Hex(0xFCCC64), endSoonColor = Color::Hex(0xFF6161);
constexpr int32_t soon = 4 * 3600;                                // seconds
constexpr float arrowIn = 65, arrowOut = 140;                     // x of the arrow before and after it slides out
constexpr float nameLeft = 42, nameOverTime = 18, nameAlone = 2;  // x of the name, and its y with and without a time

std::string NameOf(const ActivityTaskData& activity)
{
    constexpr int32_t giftCode = 32200001;
    if (activity.Id() == ActivityTaskUIModel::REDEEM_ACTIVITY_ID) return L10NMgr::GetText(giftCode);
    return activity.isPersonalityActivity ? L10NMgr::GetText(Words::GiftForYou)
                                          : ActivityTaskUIModel::GetString(activity).name;
}

}  // namespace

void ActivityTaskItem::Created()
{
    choiceButton->click.Add(this, [this] { Event_ActivityTaskChoiceButtonClick.Raise(data); });
}

void ActivityTaskItem::Update()
{
    int32_t left = data ? data->SecondsLeft() : 0;
    redDotImage->SetActive(data && data->showReDot);
    timeBGImage->SetActive(left > 0);
    activityNameText->node->area->SetAnchored({nameLeft, left > 0 ? nameOverTime : nameAlone});
    if (left <= 0) return;
    timeText->SetText(SharedTexts::GetShieldTimeStr(left));
    timeText->SetColor(left < soon ? endSoonColor : normolColor);
}

void ActivityTaskItem::Show(ActivityTaskUIModel::Activity activity, bool isSelected)
{
    data = std::move(activity);
    activityNameText->SetText(NameOf(*data));
    choiceButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(ActivityKind::Of(data->data->activity_type()).picture);
    choiceImage->node->SetActive(isSelected);
    arrowImage->node->SetActive(isSelected);
    // The template's arrow is transparent. It appears here at once, unless PlayCollectAnimation is fading it in.
    if (!Tweens::IsTweening(arrowImage)) arrowImage->SetColor({1, 1, 1, 1});
    Update();
}

void ActivityTaskItem::PlayCollectAnimation()
{
    for (Image* image : {choiceImage, arrowImage}) {
        Tweens::Kill(image);
        image->SetColor({1, 1, 1, 0});
    }
    Tweens::Kill(arrowImage->node);
    Tweens::To(choiceImage, Alpha, 1, 0.3f).Ease(Ease::OutQuad);
    Tweens::To(arrowImage, Alpha, 1, 0.3f).Delay(0.2f).Ease(Ease::OutQuad);
    Tweens::To(arrowImage->node, Anchored.x, arrowOut, 0.3f).From(arrowIn).Delay(0.2f).Ease(Ease::OutQuad);
}

COMPONENT(ActivityTaskUI)

namespace {

bool CanBuy(const Activity_base_data& record)
{
    if (record.activity_type() == ACTIVITY_BUY_RECHARGE_AREA) {
        return MapMgr::IsUnlockHighEndArea(int32_t(record.step_id()));  // true while the land is still locked
    }
    return record.count() < record.max_count();
}

std::string PriceOf(const Activity_base_data& record)
{
    int32_t id = engine::text::ToInt(record.recharge_code()).value_or(0);
    const ProductIdData* product = TableDataMgr::GetSingleProductIdData(id);
    return product ? L10NMgr::GetText(product->priceText) : "";
}

}  // namespace

void ActivityTaskUI::Created()
{
    activitylinkDes->linkClicked.Add(this, [](const std::string& address) { engine::Device::OpenAddress(address); });
    rechargeButton->click.Add(this, [this] {
        if (CanBuy(*currentChoiceData->data)) ActivityTaskUIModel::Event_RechargeOneActivity(*currentChoiceData);
    });
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        auto* row = node->Get<ActivityTaskItem>();
        row->Event_ActivityTaskChoiceButtonClick.Add(this, [this, row](const Activity& activity) {
            ActivityTaskUIModel::MarkSeen(*activity);
            if (activity == currentChoiceData) return;
            Choose(activity);
            FadeIn();
            row->PlayCollectAnimation();
        });
    });
    veliskWrapContent->Rows<ActivityTaskItem>([this](ActivityTaskItem& row, int32_t index) {
        Activity activity = ActivityTaskUIModel::UntimedActivityData().at(size_t(index));
        row.Show(activity, activity == currentChoiceData);
    });

    // A hidden page needs no refresh, because it starts anew when it is opened.
    auto refresh = [this] {
        if (!node->IsActiveInTree()) return;
        Activity same = currentChoiceData ? ActivityTaskUIModel::GetOneActivity(currentChoiceData->Id()) : nullptr;
        same ? Choose(same) : Init();
    };
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, refresh);
    ActivityTaskUIModel::Event_OneActivityDataChange().Add(this, [refresh](int32_t, ActivityUIType page) {
        if (page == ActivityUIType::UNTIMED) refresh();
    });
    for (auto* end : {&ActivityTaskUIModel::Event_OneActivityTimeOver(), &ActivityTaskUIModel::Event_StopActivity()}) {
        end->Add(this, [this](int32_t, ActivityUIType page) {
            if (page == ActivityUIType::UNTIMED && node->IsActiveInTree()) Init();
        });
    }
}

void ActivityTaskUI::Update()
{
    int32_t left = currentChoiceData ? currentChoiceData->SecondsLeft() : 0;
    rechargeClock->SetActive(left > 0);
    rechargeTimeText->SetText(left > 0 ? L10NMgr::GetText(Words::TimeLeft, SharedTexts::GetShieldTimeStr(left)) : "");
}

void ActivityTaskUI::Init()
{
    ActivityTaskUIModel::MarkListSeen();
    ActivityTaskUIModel::CheckRechargeArea();
    std::vector<Activity> all = ActivityTaskUIModel::UntimedActivityData();
    activityOpen->SetActive(!all.empty());
    layoutTransform->SetActive(all.empty());
    currentChoiceData = nullptr;
    if (all.empty()) return;
    Choose(all.front());
    veliskWrapContent->MoveToTargetPosition(0);
}

void ActivityTaskUI::ShowActivity(int32_t activityId)
{
    Activity activity = ActivityTaskUIModel::GetOneActivity(activityId);
    if (!activity) return Debug::Log("指定的活动Id不存在，将显示默认活动界面");
    Choose(activity);
    FadeIn();
}

void ActivityTaskUI::Choose(const Activity& activity)
{
    currentChoiceData = activity;
    veliskWrapContent->RefreshWrapContent(int32_t(ActivityTaskUIModel::UntimedActivityData().size()), true);
    ShowOneActivity();
}

void ActivityTaskUI::FadeIn()
{
    Tweens::Kill(activityCanvasGroup);
    Tweens::To(activityCanvasGroup, Alpha, 1, 0.2f).From(0);
}

void ActivityTaskUI::ShowOneActivity()
{
    const ActivityTaskUIModel::Texts texts = ActivityTaskUIModel::GetString(*currentChoiceData);
    activityTitle->SetText(texts.name);
    activitylinkDes->SetText(texts.description);
    const ACTIVITY_TYPE type = currentChoiceData->data->activity_type();
    const bool isOffer = ActivityKind::Of(type).isForMoney;
    const bool isUntimed = currentChoiceData->GetActivityUIType() == ActivityUIType::UNTIMED;
    // Gift codes, exchanges and evolutions have a background of their own.
    const bool hasOwnBackground = type == ACTIVITY_OUTSIDE || (isUntimed && ActivityKind::Of(type).payload);
    activityPanel->sprite = UISpriteAtlasMgr::LoadSprite(hasOwnBackground ? "activity_small_bg2" : "activity_small_bg");
    notExpanded->SetActive(isOffer);
    rechargeAreaPanel->SetActive(type == ACTIVITY_BUY_RECHARGE_AREA);
    normolPanel->SetActive(isOffer && type != ACTIVITY_BUY_RECHARGE_AREA && type != ACTIVITY_BUY_MONTHLY_CARD);
    redeemActivity->node->SetActive(type == ACTIVITY_OUTSIDE);
    if (type == ACTIVITY_OUTSIDE) redeemActivity->Init();
    auto show = [this, type](auto* panel, ACTIVITY_TYPE kind) {
        panel->node->SetActive(type == kind);
        if (type == kind) panel->Init(currentChoiceData);
    };
    show(rewardPoolActivity, ACTIVITY_PRIZE_POOL);
    show(diamondExchangeActivity, ACTIVITY_DIAMOND_EXCHANGE);
    show(basicExchangeActivityUI, ACTIVITY_BASIC_DATA_EXCHANGE);
    show(highPurificationActivity, ACTIVITY_EVOLVE_MONSTER);
    if (isOffer) ShowOffer();
}

void ActivityTaskUI::ShowOffer()
{
    const Activity_base_data& record = *currentChoiceData->data;
    const bool canBuy = CanBuy(record);
    rechargeButton->interactable = canBuy;
    rechargeButtonImage->sprite = UISpriteAtlasMgr::LoadSprite(canBuy ? "btn_gold" : "btn_grey");
    rechargeButtonText->style = canBuy ? "gold" : "number";
    rechargeButtonText->SetColor(canBuy ? NormolTextColor : GreyTextColor);
    rechargeButtonText->SetText(PriceOf(record));
    discountBadge->SetActive(canBuy && record.discount() > 0);
    discountedPricesText->SetText(SharedTexts::Percent(record.discount()));
    rechargeProgressText->SetText(record.max_count() > 1 ? Format("{0}/{1}", record.count(), record.max_count()) : "");
    if (record.step_id() != 0) {  // the offer is a piece of land
        rechargeAreaImage->sprite = UISpriteAtlasMgr::LoadSprite(Format("buy_terrain_{0}", record.step_id()));
    }
    ShowRewards();
}

// VIP points stand behind the other rewards, and are left out when there is no cell for them.
void ActivityTaskUI::ShowRewards()
{
    const Activity_base_data& record = *currentChoiceData->data;
    std::vector<CommonRewardData> rewards;
    for (const Common_item& reward : record.reward_data_list()) rewards.emplace_back(reward);
    if (record.vip_exp() > 0) rewards.emplace_back(DirectModificationDataID::VIPExp, int32_t(record.vip_exp()));
    ActivityNormolRewardItem::ShowAll(allItemPredfList, rewards);
    layOutGrop->spacing = {rewards.size() < allItemPredfList.size() ? 18.5f : 9, 0};
}
