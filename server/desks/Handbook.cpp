#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/SavedGame.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

void UpdateHandbook(Login_data& game, const Update_sign_event& event)
{
    EntryOf(*game.mutable_game_data()->mutable_sign_data(), event.id()).set_is_view(event.type() == ACT_SIGN_TYPE_VIEW);
    game.mutable_army_data()->set_handbook_bonus(event.handbook_bonus());
}

void TakeHandbookReward(Login_data& game, const Sign_reward_event& event)
{
    game.mutable_game_data()->mutable_extend_data()->add_sign_received_list(event.id());
    SavedGame::Give(game, event.list());
}

}  // namespace

const Subject desks::Handbook = {{
    {eCTS_GAMESER_UPDATE_SIGN, On(UpdateHandbook)},
    {eCTS_GAMESER_SIGN_REWARD, On(TakeHandbookReward)},
}};
