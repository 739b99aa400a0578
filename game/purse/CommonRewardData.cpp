#include "game/purse/CommonRewardData.h"

#include <game_data.pb.h>

#include "game/core/Debug.h"

CommonRewardData::CommonRewardData(const GameProto::Common_item& item)
    : rewardID(int32_t(item.id())), rewardCount(int32_t(item.count()))
{
}

size_t CommonRewardData::Pieces() const
{
    constexpr int32_t most = 10'000;
    if (rewardCount > most) Debug::LogErrorFormat("A reward has too many pieces: {0} of {1}", rewardCount, rewardID);
    return size_t(std::clamp(rewardCount, 0, most));
}
