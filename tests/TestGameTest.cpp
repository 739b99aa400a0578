#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "tests/TestGame.h"

using namespace GameProto;
using enum NetAPIDef::Id;

TEST(TestGame, PlaysAgainstAServerThatOutlivesIt)
{
    TestGame game;
    int32_t user = PlayerData::UserID();
    Update_material_event gain;
    gain.add_list()->set_data_type(MATERIAL_DIAMOND);
    gain.mutable_list(0)->set_count(5);
    auto diamonds = [&] {
        uint64_t found = 0;
        Request request;
        request.Send(nullptr, eCTS_GAMESER_GET_GAME_INFO, nullptr,
                     [&](const Login_data& data, Outcome) { found = data.essential_data().diamond(); });
        game.Step(0.1);
        return found;
    };
    uint64_t before = diamonds();
    NetMgr::CacheSend(eCTS_GAMESER_UPDATE_MATERIAL, &gain);
    game.Restart();
    EXPECT_EQ(PlayerData::UserID(), user);
    EXPECT_EQ(diamonds(), before + 5);

    Login_data scripted;
    scripted.mutable_essential_data()->set_diamond(77);
    game.server.Reply(scripted);
    EXPECT_EQ(diamonds(), 77u);
}
