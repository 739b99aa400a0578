#include "game/features/handbook/HandBookRewardModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/Loot.h"
#include "game/tables/TableDataMgr.h"

namespace {

struct State {
    HandBookRewardModel::List handBookRewardList;
    std::vector<int32_t> recieveIndexList;  // ids of the rewards that were received
    bool handBookRewardModelGetServerData = false;
};
PerGame<State, engine::Ends::WithPlayer> S;

}  // namespace

void HandBookRewardModel::LoadGameDataFromServer(const GameProto::Extend_data& data)
{
    State& s = S();
    s.recieveIndexList.assign(data.sign_received_list().begin(), data.sign_received_list().end());
    s.handBookRewardModelGetServerData = true;
    HandBookRefreshData();
}

bool HandBookRewardModel::HandBookRewardModelGetServerData() { return S().handBookRewardModelGetServerData; }

void HandBookRewardModel::HandBookRefreshData()
{
    Dict<int32_t, std::shared_ptr<HandBookRewardData>> lines;
    for (const ChainRewardData* row : TableDataMgr::GetAllChainRewardDatas()) {
        auto& line = lines[row->putIn];
        if (!line) line = std::make_shared<HandBookRewardData>();
        line->SoreIndex = row->putIn;
        (IsRecieved(row->id) ? line->recievedList : line->unRecievedList).push_back(row);
    }
    S().handBookRewardList.clear();
    for (const auto& [putIn, line] : lines) S().handBookRewardList.push_back(line);
}

void HandBookRewardModel::Sort()
{
    std::ranges::stable_sort(S().handBookRewardList, {},
                             [](const auto& line) { return std::pair(line->Status(), line->SoreIndex); });
}

const HandBookRewardModel::List& HandBookRewardModel::HandBookRewardList() { return S().handBookRewardList; }

bool HandBookRewardModel::CheckHaveReward(int32_t& count)
{
    if (!S().handBookRewardModelGetServerData) return false;
    HandBookRefreshData();
    for (const auto& line : S().handBookRewardList) count += line->CanRecieve();
    return count > 0;
}

bool HandBookRewardModel::IsRecieved(int32_t id)
{
    return std::ranges::find(S().recieveIndexList, id) != S().recieveIndexList.end();
}

void HandBookRewardModel::RecieveRewardSendServer(const ChainRewardData& row)
{
    S().recieveIndexList.push_back(row.id);
    BackpackModel::OutdateAnswer();  // a reply under way would list this reward as not received
    GameProto::Sign_reward_event event;
    event.set_id(uint32_t(row.id));
    std::vector<CommonRewardData> rewards;
    for (const Item& item : ItemsOf(row.reward)) {
        GameProto::Common_item* sent = event.add_list();
        sent->set_id(uint32_t(item.id));
        sent->set_count(uint32_t(std::max(item.count, 0)));
        rewards.emplace_back(*sent);
    }
    ComUtil::AddPlayerData(rewards);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_SIGN_REWARD, &event);
}

void HandBookRewardModel::HandBookUnLock(int32_t id)
{
    for (const ChainRewardData* row : TableDataMgr::GetAllChainRewardDatas()) {
        if (row->condition < 1 || row->condition != id || IsRecieved(row->id)) continue;
        RecieveRewardSendServer(*row);
        std::vector<ShowObjectData> shown;
        for (const Item& item : ItemsOf(row->reward)) shown.push_back({.id = item.id, .count = item.count});
        return CommonObjectMgr::GetObjectCtrl()->ShowUI(shown);
    }
}
