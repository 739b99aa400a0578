#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

void HandbookEntry(Login_data& game, const Update_sign_event& event)
{
    EntryOf(*game.mutable_game_data()->mutable_sign_data(), event.id()).set_is_view(event.type() == ACT_SIGN_TYPE_VIEW);
}

void HandbookReward(Login_data& game, const Sign_reward_event& event)
{
    game.mutable_game_data()->mutable_extend_data()->add_sign_received_list(event.id());
    Map_object_data ball;
    for (const Common_item& reward : event.list()) {
        for (uint32_t i = 0; i < reward.count(); ++i) ball.add_include_objects()->set_id(reward.id());
    }
    if (ball.include_objects_size()) AddLootBall(game, ball);
}

}  // namespace

const Subject desks::Handbook = {{
    {eCTS_GAMESER_UPDATE_SIGN, On(HandbookEntry)},
    {eCTS_GAMESER_SIGN_REWARD, On(HandbookReward)},
}};
