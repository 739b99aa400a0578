#include "game/features/activities/LotteryActivityModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"

using namespace GameProto;
using Win = LotteryActivityModel::Win;

namespace {

struct State : Owner {
    PaidRequest drawing;
};
PerGame<State> S;

// Gives the player the prize. Returns nullopt if the server names one that is not on the wheel.
std::optional<Win> Receive(const Act_activity_data_response& reply)
{
    QitianleModel::UpdateTaskProGress(Qitianle_TaskType::LockyDraw);
    // The change is not announced, because the panel shows the new record only when the player has seen the prize.
    ActivityTaskUIModel::CheckActivityReplyData(reply.data(), false);
    const auto wheel =
        Codec::Payload<Activity_roulette_data>(reply.data().any_data()).value_or(Activity_roulette_data());
    auto place = int32_t(reply.index());
    if (place < 0 || place >= wheel.item_data_list_size()) {
        Debug::LogError("轮盘抽奖返回的奖品不存在");
        return {};
    }
    Win win{place, CommonRewardData(wheel.item_data_list(place).item())};
    ComUtil::AddPlayerData({win.prize});
    AnalyticsModel::UserDefineEvent(SelfEvent::LotteryActivity_Lottery, place);
    return win;
}

}  // namespace

bool LotteryActivityModel::IsEmpty(const Activity_roulette_data& wheel)
{
    return int32_t(wheel.roulette_count()) >= std::min(wheel.item_data_list_size(), wheel.cost_list_size());
}

CommonRewardData LotteryActivityModel::Price(const Activity_roulette_data& wheel)
{
    const int32_t last = wheel.cost_list_size() - 1;
    return last < 0 ? CommonRewardData()
                    : CommonRewardData(wheel.cost_list(std::clamp(int32_t(wheel.roulette_count()), 0, last)));
}

bool LotteryActivityModel::Draw(const ActivityTaskData& activity,
                                std::function<void(const std::optional<Win>&)> answered)
{
    auto replied = [answered = std::move(answered)](const Act_activity_data_response& reply, Outcome outcome) {
        answered(outcome == Outcome::Yes ? Receive(reply) : std::nullopt);
    };
    return S().drawing.Send(&S(), NetAPIDef::eCTS_DEAL_ROULETTE, nullptr,
                            Price(activity.Payload<Activity_roulette_data>()), std::move(replied));
}
