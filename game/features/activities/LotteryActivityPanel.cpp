#include "game/features/activities/LotteryActivityPanel.h"

#include <game_data.pb.h>

#include "engine/core/Random.h"
#include "game/audio/SoundMgr.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/PurchaseSpecialItemUICtrl.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/CommonRewardData.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/dialogs/DescribeUI.h"

using namespace GameProto;

// A prize on the wheel. A tap opens its description.
class LotteryActivityPrize : public Component {
public:
    void Created() override;

    void RefreshUI(const CommonRewardData& prize, bool isReceived);
    // Plays the frame's shine, unless the prize has been won.
    void SetAnimationStatus(bool show) { frame->SetAnimationStatus(show && !received); }

    Node* FIELD(animationIcon);  // darkens the prize

private:
    CommonItemFrame* FIELD(frame);
    Button* FIELD(itemButton);
    Image* FIELD(itemIcon);
    Label* FIELD(itemCount);
    Node* FIELD(receivedMark);
    int32_t id = 0;
    bool received = false;
};
COMPONENT(LotteryActivityPrize)

void LotteryActivityPrize::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void LotteryActivityPrize::RefreshUI(const CommonRewardData& prize, bool isReceived)
{
    id = prize.rewardID;
    received = isReceived;
    animationIcon->SetActive(false);
    frame->RefreshUI(id, {.playAnimation = true});
    itemIcon->sprite = ComUtil::GetSprite(id);
    itemCount->SetText(Format("x {0}", prize.rewardCount));
    receivedMark->SetActive(received);
}

COMPONENT(LotteryActivityPanel)

namespace {

constexpr int32_t lastSeconds = 6;                  // no draw begins this shortly before the activity ends
constexpr int32_t slowHops = 15;                    // hops that the light makes, ever slower, after the server's reply
constexpr float waitingHop = 0.05f, blink = 0.02f;  // seconds
constexpr double longestCatchUp = 0.5;              // the most seconds that the animation catches up after a slow frame

struct Blink {
    float seconds;
    bool isHeard;
};
// The light on the prize that was won, lit and dark in turn. It first stays lit as long as in the last hop.
constexpr Blink lastBlinks[] = {{0.587824f, true}, {0.1f, false}, {0.1f, true}, {0.2f, true}, {0.1f, false}};

// Seconds of a hop after the server's reply: 0.05 for the first, 0.59 for the last.
float SlowHop(int32_t done) { return (0.1f * std::pow(float(done), 5.f) + 5000) * 0.00001f; }

}  // namespace

void LotteryActivityPanel::Created()
{
    lotteryButton->click.Add(this, &LotteryActivityPanel::OnLotteryButtonClick);
    currencyButton->click.Add(this, [this] { PurchaseSpecialItemUICtrl::Open(currencyData.rewardID); });
    helpButton->click.Add(this, [] {
        constexpr int32_t howDoesItWork = 28700041, howItWorks = 28700042;
        DescribeUI::Open(howDoesItWork, howItWorks);
    });
    BackpackModel::Event_OneBackpackItemChanged().Add(this, [this](int32_t id, int32_t) {
        if (id == currencyData.rewardID) RefreshPrice();
    });
}

void LotteryActivityPanel::Enabled()
{
    if (activityData) RefreshUI();
}

void LotteryActivityPanel::Hide()
{
    lotteryAnimation.Stop();
    playing = false;
}

void LotteryActivityPanel::Update()
{
    if (!activityData || !TimerMgr::IsTimerOpen(activityData->activtyLifeTimer)) return;
    int32_t left = TimerMgr::GetRemainTimeToInt(activityData->activtyLifeTimer);
    for (Label* label : {countDown_1, countdown}) label->SetText(TimeUtil::ConvertSecondsToDateTimeString(left));
}

// ---- what is on the wheel

void LotteryActivityPanel::RefreshUI(std::shared_ptr<const ActivityTaskData> activity)
{
    activityData = std::move(activity);
    RefreshUI();
}

void LotteryActivityPanel::RefreshUI()
{
    Hide();
    // The lists of activities may have come anew while the wheel turned.
    if (auto anew = ActivityTaskUIModel::GetOneActivity(activityData->Id())) activityData = std::move(anew);
    animationIcon->node->SetActive(false);
    const std::string name = ActivityTaskUIModel::GetString(*activityData).name;
    wheelTitle->SetText(name);
    countDown_1->SetText(name);  // until Update shows the time left there

    const auto wheel = activityData->Payload<Activity_roulette_data>();
    indexList.clear();
    for (int32_t i = 0; i < int32_t(prizeArray.size()); i++) {
        LotteryActivityPrize& place = *prizeArray[size_t(i)];
        place.node->SetActive(i < wheel.item_data_list_size());
        if (i >= wheel.item_data_list_size()) continue;
        const Activity_roulette_item_data& prize = wheel.item_data_list(i);
        place.RefreshUI(CommonRewardData(prize.item()), prize.flag());
        if (!prize.flag()) indexList.push_back(i);
    }

    isEmpty = LotteryActivityModel::IsEmpty(wheel);
    currencyData = LotteryActivityModel::Price(wheel);
    RefreshPrice();
}

void LotteryActivityPanel::RefreshPrice()
{
    auto [id, count] = currencyData;
    if (id > 0) currencyIcon->sprite = needIcon->sprite = ComUtil::GetSprite(id);
    currentCount->SetText(engine::ToText(ComUtil::GetDirectModificationDataCount(id)));
    needCount->SetText(Format("x {0}", count));
    ComUtil::SetCurrencyCount(id, count, needCount);  // colours the price
    needCount->node->SetActive(!isEmpty);
    needIcon->node->SetActive(!isEmpty);
    countdown->node->SetActive(isEmpty);
}

// ---- a draw

void LotteryActivityPanel::OnLotteryButtonClick()
{
    constexpr int32_t everythingIsWon = 28700025;
    if (!activityData || TimerMgr::GetRemainTimeToInt(activityData->activtyLifeTimer) < lastSeconds) return;
    if (isEmpty) return AnimMgr::PlayThirdLevelTip(everythingIsWon);
    if (playing) return;
    if (ComUtil::GetDirectModificationDataCount(currencyData.rewardID) < currencyData.rewardCount) {
        PurchaseSpecialItemUICtrl::Open(currencyData.rewardID);
        return;
    }
    auto answered = [this](const std::optional<LotteryActivityModel::Win>& win) { win ? OnDrawn(*win) : RefreshUI(); };
    playing = LotteryActivityModel::Draw(*activityData, Alive(this, answered));
    if (!playing) return;
    lotteryResult = -1;
    if (indexList.size() > 1) lotteryAnimation = Run(PlayLotteryAnimation());
}

void LotteryActivityPanel::OnDrawn(const LotteryActivityModel::Win& win)
{
    won = win.prize;
    if (!node->IsActiveInTree()) return;
    bool isOnWheel = win.place < int32_t(prizeArray.size());
    if (lotteryAnimation.Running() && isOnWheel) {
        lotteryResult = win.place;
    } else {
        lotteryAnimation.Stop();
        ShowPrize();
    }
}

// The light keeps one pace until the server has answered, then it slows down. After a slow frame it waits less, so a
// draw takes equally long on every device.
Routine LotteryActivityPanel::PlayLotteryAnimation()
{
    double due = Time::GameTime();
    for (LotteryActivityPrize* prize : prizeArray) prize->SetAnimationStatus(false);
    int32_t at = -1, done = 0;
    while (done < slowHops) {
        const float pause = lotteryResult < 0 ? waitingHop : SlowHop(done++);
        std::vector<int32_t> others = indexList;
        std::erase(others, at);
        at = others[size_t(engine::Random::Shared().Int(0, int32_t(others.size())))];
        SoundMgr::PlayNormalLottery();
        for (int change = 0; change < 4; change++) {  // lit for the pause, then a short flicker: dark, lit, dark
            Light(at, change % 2 == 0);
            due = std::max(due, Time::GameTime() - longestCatchUp) + (change == 0 ? pause : blink);
            if (due > Time::GameTime()) co_await Seconds(due - Time::GameTime());
        }
    }
    bool isLit = true;
    for (auto [seconds, isHeard] : lastBlinks) {
        if (isHeard) SoundMgr::PlayNormalLottery();
        Light(lotteryResult, isLit);
        isLit = !isLit;
        co_await Seconds(seconds);
    }
    ShowPrize();
}

// Lights up one prize and darkens all others. With isLit set to false, that one is dark too.
void LotteryActivityPanel::Light(int32_t prize, bool isLit)
{
    const LotteryActivityPrize* chosen = prizeArray[size_t(prize)];
    for (LotteryActivityPrize* one : prizeArray) one->animationIcon->SetActive(one != chosen || !isLit);
    animationIcon->node->SetActive(isLit);
    animationIcon->node->SetPosition(chosen->node->Position());
}

void LotteryActivityPanel::ShowPrize()
{
    CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = won.rewardID, .count = won.rewardCount}},
                                             Alive(this, [this] { RefreshUI(); }));
}
