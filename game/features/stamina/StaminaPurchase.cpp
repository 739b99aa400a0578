#include "game/features/stamina/StaminaPurchase.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/PlayerModel.h"

namespace {

struct State : engine::Owner {
    PaidRequest purchase;
};
engine::PerGame<State> S;

}  // namespace

int32_t StaminaPurchase::Price(int32_t points) { return points * PlayerModel::PhysicalDiamond(); }

void StaminaPurchase::Buy(int32_t points, std::string_view logged, std::function<void()> bought)
{
    int32_t price = Price(points);
    if (points <= 0 || PlayerData::CurrentGem() < price) return;
    GameProto::AP_act_event message;
    message.set_type(GameProto::AP_ACT_TYPE_USE_DIAMOND_BUY_AP);
    message.set_count(uint32_t(points));
    auto answered = [=](const GameProto::Game_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        PlayerModel::ChangePlayerData(PlayerDataType::CurrentPhysicalStrength, points);
        Debug::Log("GamePlayer", engine::Format("{0}，扣除钻石{1}，增加体力{2}", logged, price, points));
        if (bought) bought();
    };
    S().purchase.Send(&S(), NetAPIDef::eCTS_GAMESER_ACT_AP, &message, {DirectModificationDataID::Gem, price}, answered);
}
