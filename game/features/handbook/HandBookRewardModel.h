#pragma once
#include <memory>
#include <vector>

#include "game/features/handbook/HandBookRewardData.h"

namespace GameProto {
class Extend_data;
}

// The rewards of the handbook, for knowing certain dragons and for the score. The server keeps which were received.
class HandBookRewardModel {
public:
    using List = std::vector<std::shared_ptr<HandBookRewardData>>;

    static void LoadGameDataFromServer(const GameProto::Extend_data& data);
    // Whether the server has told which rewards were received. Before that, none can be received.
    static bool HandBookRewardModelGetServerData();

    static void HandBookRefreshData();
    static void Sort();  // rewards that can be received come first, rows without further rewards last
    static const List& HandBookRewardList();
    // Adds the number of rewards that can be received to `count`.
    static bool CheckHaveReward(int32_t& count);
    static bool IsRecieved(int32_t id);

    // Gives the reward to the player, in a loot ball on the island, and reports it.
    static void RecieveRewardSendServer(const ChainRewardData& row);
    // Gives the reward for knowing a dragon, if there is one.
    static void HandBookUnLock(int32_t id);
};
