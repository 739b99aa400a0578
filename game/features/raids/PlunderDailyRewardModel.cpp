#include "game/features/raids/PlunderDailyRewardModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlunderDailyRewardItem.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

struct State : Owner {
    Request data;
    Claim reward;
};
PerGame<State> S;

struct Player {
    int32_t winCount = 0;
    std::vector<int32_t> received;
};
PerGame<Player, engine::Ends::WithPlayer> P;

}  // namespace

void PlunderDailyRewardModel::RequestPlunderDailyRewardData()
{
    auto answered = [](const Get_plunder_stage_data_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        P().winCount = int32_t(reply.win_count());
        P().received.assign(reply.received_stage().begin(), reply.received_stage().end());
        Event_Changed().Raise();
    };
    S().data.Send(&S(), eCTS_GET_PLUNDER_STAGE_DATA, nullptr, answered);
}

int32_t PlunderDailyRewardModel::WinCount() { return P().winCount; }

PlunderRewardState PlunderDailyRewardModel::StateOf(int32_t stage)
{
    const PlunderRewardData* row = TableDataMgr::GetSinglePlunderRewardData(stage);
    if (!row || P().winCount < row->num) return PlunderRewardState::lOCK;
    bool isTaken = std::ranges::find(P().received, stage) != P().received.end();
    return isTaken ? PlunderRewardState::RECEIVE : PlunderRewardState::WAIT_RECEIVE;
}

std::vector<CommonRewardData> PlunderDailyRewardModel::GetPlunderStageReward(int32_t stage)
{
    const PlunderRewardData* row = TableDataMgr::GetSinglePlunderRewardData(stage);
    Dict<int32_t, int32_t> drawn;
    if (!row) return {};
    if (int32_t gems = First(row->gem)) drawn[DirectModificationDataID::Gem] = gems;
    for (int32_t draws = First(row->itemNum); draws > 0; draws--) {
        if (const MapObjectData* item = row->ItemList.GetOutputResult()) drawn[item->id]++;
    }
    if (int32_t material = First(row->evolvingGem)) drawn[DirectModificationDataID::EvolutionaryMaterial] = material;
    std::vector<CommonRewardData> reward;
    for (const auto& [id, count] : drawn) reward.emplace_back(id, count);
    return reward;
}

void PlunderDailyRewardModel::Receive(int32_t stage)
{
    if (S().reward.IsUnderWay() || StateOf(stage) != PlunderRewardState::WAIT_RECEIVE) return;
    std::vector<CommonRewardData> reward = GetPlunderStageReward(stage);
    const int32_t material = First(TableDataMgr::GetSinglePlunderRewardData(stage)->evolvingGem);
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_GET_EVOLOV_MAT,
                                    Format("来自每日掠夺奖励 count = {0}", material));
    Receive_plunder_stage_reward_event event;
    event.set_stage_id(uint32_t(stage));
    for (const CommonRewardData& one : reward) {
        Common_item& item = *event.add_reward_list();
        item.set_id(uint32_t(one.rewardID));
        item.set_count(uint32_t(one.rewardCount));
    }
    auto answered = [stage, reward](const Game_common_response&, Outcome outcome) {
        if (outcome == Outcome::Yes) {
            P().received.push_back(stage);  // the server's next answer will list it, too
            Event_Changed().Raise();
            ComUtil::AddPlayerData(reward, {.isShown = true});
            AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_STAGE_REWARD, std::to_string(stage));
        } else if (outcome == Outcome::No) {
            AnimMgr::PlayThirdLevelTip(Words::TryAgain);
        }
        RequestPlunderDailyRewardData();
    };
    S().reward.Send(&S(), eCTS_RECEIVE_PLUNDER_STAGE_REWARD, &event, answered);
}
