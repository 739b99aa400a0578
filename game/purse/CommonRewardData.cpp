#include "game/purse/CommonRewardData.h"

#include <game_data.pb.h>

CommonRewardData::CommonRewardData(const GameProto::Common_item& item)
    : rewardID(int32_t(item.id())), rewardCount(int32_t(item.count()))
{
}
