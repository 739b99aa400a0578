#include "game/features/activities/SpecialGoodsModel.h"

#include <network.pb.h>

#include <algorithm>
#include <map>

#include "engine/core/Game.h"
#include "game/core/PlayerData.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

struct State : engine::Owner {
    std::map<std::pair<int32_t, int32_t>, PaidRequest> purchases;  // by item and pack
};
engine::PerGame<State> S;

}  // namespace

bool SpecialGoodsModel::Buy(int32_t itemId, int32_t pack, std::function<void(int32_t id, int32_t count)> bought)
{
    const VariableData* goods = TableDataMgr::GetSingleVariableData(itemId);
    PaidRequest& purchase = S().purchases[{itemId, pack}];
    if (purchase.IsUnderWay() || !goods) return true;
    const int32_t price = goods->cost.at(size_t(pack));
    if (PlayerData::CurrentGem() < price) return false;
    GameProto::Buy_special_item_event event;
    event.set_item_id(uint32_t(itemId));
    event.set_index(uint32_t(pack));
    auto answered = [price, bought = std::move(bought)](const GameProto::Buy_special_item_response& reply,
                                                        Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        const VariableData* sold = TableDataMgr::GetSingleVariableData(int32_t(reply.item_id()));
        size_t index = reply.index();
        if (!sold || index >= std::min(sold->cost.size(), sold->lootNum.size())) return;
        if (sold->cost[index] != price) {  // the server has sold another pack
            PaidRequest::GiveBack({DirectModificationDataID::Gem, price});
            ComUtil::ChangeDirectModificationData(DirectModificationDataID::Gem, -sold->cost[index]);
        }
        int32_t count = sold->lootNum[index];
        ComUtil::ChangeDirectModificationData(sold->id, count);
        bought(sold->id, count);
    };
    purchase.Send(&S(), NetAPIDef::eCTS_GAMESER_BUY_SPECIAL_ITEM, &event, {DirectModificationDataID::Gem, price},
                  answered);
    return true;
}
