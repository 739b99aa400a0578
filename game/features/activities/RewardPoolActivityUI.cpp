#include "game/features/activities/RewardPoolActivityUI.h"

#include <game_data.pb.h>

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/input/Gestures.h"
#include "engine/ui/Layout.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityTaskUI.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ActivityNormolRewardItem.h"
#include "game/purse/CommonRewardData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

using GameProto::Activity_base_data;

// A reward of a prize pool. A tap on an object opens its description.
class RewardPoolItem : public Component {
public:
    void Created() override;
    void Init(const CommonRewardData& reward);

private:
    Button* FIELD(rewardPoolItem);
    Image* FIELD(iconImage);
    Label* FIELD(mountText);
    int32_t itemId = 0;
};
COMPONENT(RewardPoolItem)

void RewardPoolItem::Created()
{
    rewardPoolItem->click.Add(this, [this] {
        constexpr int32_t firstSpecialItem = 11;  // lower ids are currencies
        if (itemId >= firstSpecialItem) MapObjectMsgUI::Open(itemId);
    });
}

void RewardPoolItem::Init(const CommonRewardData& reward)
{
    itemId = reward.rewardID;
    mountText->SetText(Format("x{0}", reward.rewardCount));
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, ComUtil::GetSprite(itemId), {70, 70});
}

COMPONENT(RewardPoolActivityUI)

namespace {

constexpr Vec2 restingPlace{-17.1f, -58.7f};  // of the present that hops

// The layout of the banner behind one, two or three rewards.
struct Banner {
    float width, iconPlace, iconPart, padding, gap;
};
constexpr Banner banners[] = {
    {476, -160.3f, 0.635f, 27, 0},
    {559, -131.6f, 0.877f, 10, 14.64f},
    {600, -108.6f, 1, 8, 4},
};

uint32_t Gathered(const Activity_base_data& record)
{
    return std::min(record.prizepool_data().finish_count(), record.prizepool_data().save_times());
}

// Fill of the bar, from 0 to 1. The first third of the shares fills almost half of it, to look like quick progress.
float Filled(uint32_t gathered, uint32_t room)
{
    constexpr float parts[] = {0.489f, 0.202f, 0.309f};
    float thirds = room == 0 ? 0 : 3 * float(gathered) / float(room), filled = 0;
    for (float part : parts) {
        filled += part * std::clamp(thirds, 0.0f, 1.0f);
        thirds--;
    }
    return filled;
}

}  // namespace

void RewardPoolActivityUI::Created()
{
    deslinkText->linkClicked.Add(this, [](const std::string& address) { engine::Device::OpenAddress(address); });
    rechargeButton->click.Add(this, [this] { ActivityTaskUIModel::Event_RechargeOneActivity(*data); });
    showCurrentRewardButton->click.Add(this, &RewardPoolActivityUI::OnShowCurrentRewardButtonClick);
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) {
        if (std::exchange(showSmallItem, false)) showItemBG->node->SetActive(false);
    });
}

void RewardPoolActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    data = std::move(activity);
    const Activity_base_data& record = *data->data;
    showItemBG->node->SetActive(false);
    showSmallItem = false;
    deslinkText->SetText(ActivityTaskUIModel::GetString(*data).description);
    int32_t code = engine::text::ToInt(record.recharge_code()).value_or(0);
    const ProductIdData* product = TableDataMgr::GetSingleProductIdData(code);
    rechargeButtonText->SetText(product ? L10NMgr::GetText(product->priceText) : "");
    bool isFilled = Gathered(record) > 0;
    rechargeButton->interactable = isFilled;
    rechargeButtonText->style = isFilled ? "gold" : "number";
    rechargeButtonText->SetColor(isFilled ? ActivityTaskUI::NormolTextColor : ActivityTaskUI::GreyTextColor);
    SharedLooks::ChangeALLTextMaterial(rechargeButton->node, !isFilled);
    RefreshAnimation(isFilled);
    ShowRewards();
    ShowProgress();
}

void RewardPoolActivityUI::ShowRewards()
{
    const auto& rewards = data->data->reward_data_list();
    size_t count = std::min(size_t(rewards.size()), threeRewardPoolItemTip.size());
    for (size_t i = 0; i < threeRewardPoolItemTip.size(); i++) {
        threeRewardPoolItemTip[i]->node->SetActive(i < count);
        if (i < count) threeRewardPoolItemTip[i]->Init(CommonRewardData(rewards[int(i)]));
    }
    if (count == 0) return;
    const Banner& banner = banners[count - 1];
    Size.x.set(*upBg, banner.width);
    Anchored.x.set(*upIconImage->node, banner.iconPlace);
    upIconImage->amount = banner.iconPart;
    showItemPanel->paddingLeft = banner.padding;
    showItemPanel->spacing = {banner.gap, 0};
}

void RewardPoolActivityUI::ShowProgress()
{
    constexpr int32_t savedUp = 28700012;
    uint32_t gathered = Gathered(*data->data), room = data->data->prizepool_data().save_times();
    sliderSchedule->amount = Filled(gathered, room);
    scheduleText->SetText(Format("{0}{1}/<color=#FDC928FF>{2}</color>", L10NMgr::GetText(savedUp), gathered, room));
}

void RewardPoolActivityUI::RefreshAnimation(bool isFilled)
{
    if (isFilled && hopping.Running()) return;
    hopping.Kill();
    Tweens::Kill(lightImage);
    lightImage->SetColor(Color());
    showCurrentRewardAnimation->SetScale(1);
    Anchored.set(*showCurrentRewardAnimation, restingPlace);
    if (!isFilled) return;
    hopping = AnimMgr::PlayRewardActivityTipAnimation(showCurrentRewardAnimation);
    Tweens::To(lightImage, Alpha, 0.3f, 1).Loops(-1, Loop::BackAndForth);
}

void RewardPoolActivityUI::Update()
{
    if (!data || !TimerMgr::IsTimerOpen(data->activtyLifeTimer)) return;
    int32_t left = TimerMgr::GetRemainTimeToInt(data->activtyLifeTimer);
    rewardPoolTimeText->SetText(Words::TimeLeft, SharedTexts::GetShieldTimeStr(left));
}

void RewardPoolActivityUI::OnShowCurrentRewardButtonClick()
{
    const auto& rewards = data->data->reward_data_list();
    if (rewards.empty()) return;
    rewardItemPredf->Init(int32_t(rewards[0].id()), int32_t(rewards[0].count() * Gathered(*data->data)));
    showItemBG->node->SetActive(true);
    showItemBG->alpha = 0;
    showItemBG->node->SetScale(0);
    Sequence open;
    open.Append(Tweens::To(showItemBG->node, Scale, 1.1f, 0.2f)).Join(Tweens::To(showItemBG, Alpha, 1, 0.2f));
    open.Append(Tweens::To(showItemBG->node, Scale, 1, 0.1f));
    open.OnComplete(this, [this] { showSmallItem = true; });
}
