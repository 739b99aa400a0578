#pragma once
#include <memory>
#include <vector>

#include "game/features/handbook/HandBookRewardData.h"

namespace GameProto {
class Extend_data;
}

// What the handbook pays for dragons and for score. The server keeps what was received.
class HandBookRewardModel {
public:
    using List = std::vector<std::shared_ptr<HandBookRewardData>>;

    static void LoadGameDataFromServer(const GameProto::Extend_data& data);
    static bool HandBookRewardModelGetServerData();  // before that nothing can be received

    static void HandBookRefreshData();
    static void Sort();  // what can be received first, what has been received last
    static const List& HandBookRewardList();
    static bool CheckHaveReward(int32_t& count);  // adds how many can be received
    static bool IsRecieved(int32_t id);

    static void RecieveRewardSendServer(const ChainRewardData& row);  // puts it into a ball on the island
    static void HandBookUnLock(int32_t id);                           // grants what a dragon is worth, if anything
};
