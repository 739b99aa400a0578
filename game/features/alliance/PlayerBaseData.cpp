#include "game/features/alliance/PlayerBaseData.h"

#include <game_data.pb.h>

#include "game/core/TimerMgr.h"

PlayerBaseData::PlayerBaseData(int32_t userID, const GameProto::Player_data* playerData,
                               const GameProto::Essential_data* essentialData)
    : userID(userID)
{
    if (!playerData || !essentialData) {
        offlineTime = TimerMgr::GetSeconds() - 7 * 24 * 3600;
        return;
    }
    userName = playerData->name();
    avatarIcon = int32_t(playerData->icon());
    avatarUrl = playerData->url_icon();
    vipLevel = int32_t(playerData->vip_level());
    trophyCount = int32_t(essentialData->trophy());
    level = int32_t(essentialData->level());
    offlineTime = int64_t(essentialData->offline_time());
}
