#include "game/map/unlock/SpentGems.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "game/core/GlobalVariable.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/PaidRequest.h"

namespace {

struct State : engine::Owner {
    Request totalRequest;
};
engine::PerGame<State> S;

struct Player {
    int32_t costDiamondTotal = 0;
};
engine::PerGame<Player, engine::Ends::WithPlayer> P;

}  // namespace

int32_t SpentGems::CostDiamondTotal() { return P().costDiamondTotal; }

void SpentGems::SetCostDiamondTotal(int32_t total)
{
    P().costDiamondTotal = total;
    Event_CostDiamondTotal().Raise();
}

void SpentGems::RequestCostDiamondTotal(std::function<void()> answered)
{
    auto take = [answered = std::move(answered)](const GameProto::Response_cost_diamond_total& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) SetCostDiamondTotal(int32_t(reply.total()));
        if (outcome != Outcome::Lost && answered) answered();
    };
    S().totalRequest.Forget();  // an earlier answer would be outdated
    S().totalRequest.Send(&S(), NetAPIDef::eCTS_GAMESER_COST_DIAMOND_TOTAL, nullptr, std::move(take));
}

void SpentGems::DiamondChange(int32_t change)
{
    // Parcels do not count, as the panel of the areas tells the player.
    bool counts = change < 0 && PaidRequest::CauseOfChange() != GemCause::Parcel && OnIsland();
    if (counts) SetCostDiamondTotal(CostDiamondTotal() - change);
}
