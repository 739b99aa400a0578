#include "server/desks/Activities.h"
#include "server/GameServer.h"
#include "server/SavedIsland.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include "engine/assets/Files.h"
#include "game/core/ConnectionConfig.h"
#include "game/native/DesktopNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/ReplyRule.h"
#include "game/proto/Codec.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "server/Conversations.h"
#include "tests/TestGame.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

// A client that calls the server directly, without a network.
struct Client {
    GameServer& server;
    GameServer::Session session;
    int32_t flow = 1;

    template <class Reply>
    Reply Ask(int32_t cmd, const google::protobuf::Message& request = Login_event())
    {
        auto answer = server.Answer(session, {cmd, flow, Codec::Encode(request)});
        flow += 2;
        return answer && answer->data ? Codec::Parse<Reply>(*answer->data).value_or(Reply()) : Reply();
    }
    int Report(int32_t number, int32_t cmd, const google::protobuf::Message& change)
    {
        auto answer = server.Answer(session, {cmd, number, Codec::Encode(change)});
        return Codec::Parse<Game_common_response>(answer->data.value())->status();
    }
    Login_response Register() { return Ask<Login_response>(eCTS_LOGIN_GUEST_REGISTER); }
    Login_response Login(const Login_response& account)
    {
        Login_event event;
        event.set_type(PLATFORM_TYPE_ACCOUNT);
        event.set_account(account.account());
        event.set_password(account.password());
        return Ask<Login_response>(eCTS_LOGIN_LOGIN, event);
    }
    Login_data Game() { return Ask<Login_data>(eCTS_GAMESER_GET_GAME_INFO); }
};

Update_material_event Gain(MATERIAL_TYPE what, int count)
{
    Update_material_event event;
    event.add_list()->set_data_type(what);
    event.mutable_list(0)->set_count(count);
    return event;
}
Update_material_event Diamonds(int count) { return Gain(MATERIAL_DIAMOND, count); }

}  // namespace

TEST(GameServer, KeepsAPlayerOverARestart)
{
    engine::ScratchFolder folder;
    Login_response account;
    uint64_t diamonds = 0;
    {
        GameServer server(folder.Path("players.db"));
        Client client{server};
        account = client.Register();
        EXPECT_EQ(account.status(), LOGIN_STATUS_REGISTER_SUCCESS);
        diamonds = client.Game().essential_data().diamond();
        EXPECT_EQ(client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(5)), 1);
    }
    GameServer server(folder.Path("players.db"));
    Client client{server};
    auto again = client.Login(account);
    EXPECT_EQ(again.status(), LOGIN_STATUS_LOGIN_SUCCESS);
    EXPECT_EQ(again.user_id(), account.user_id());
    EXPECT_EQ(client.Ask<Login_data>(eCTS_GAMESER_GET_SAVE_INDEX).data_save_index(), 2u);
    EXPECT_EQ(client.Game().essential_data().diamond(), diamonds + 5);

    account.set_password("guessed");
    EXPECT_EQ(Client{server}.Login(account).status(), LOGIN_STATUS_ACCOUNT_PASSWROD_ERR);
}

TEST(GameServer, CountsAReportOnceHoweverOftenItComes)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    uint64_t before = client.Game().essential_data().diamond();
    for (int32_t number : {2, 2, 4, 2, 4})
        EXPECT_EQ(client.Report(number, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(1)), 1);
    EXPECT_EQ(client.Game().essential_data().diamond(), before + 2);
}

TEST(GameServer, RejectsReportsAfterAMissingOne)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    uint64_t before = client.Game().essential_data().diamond();
    EXPECT_EQ(client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(1)), 1);
    auto answer = server.Answer(client.session, {eCTS_GAMESER_UPDATE_MATERIAL, 6, Codec::Encode(Diamonds(1))});
    EXPECT_EQ(answer->cmd, eSTC_ERROR_FLOW);
    EXPECT_EQ(client.Game().essential_data().diamond(), before + 1);
}

// Reports that are made in one frame often arrive together.
TEST(GameServer, TellsOfAMissingReportBeforeItClosesTheConnection)
{
    GameServer server(":memory:");
    const ConnectionConfig& config = ConnectionConfig::Get();
    MsgTool client(config.encryptMap, config.decryptMap);
    auto talk = conversations::Play(server);
    talk(client.Encode({eCTS_LOGIN_GUEST_REGISTER, 1, Codec::Encode(Login_event())}));
    std::string reports;
    for (int32_t number : {4, 6}) {
        reports += client.Encode({eCTS_GAMESER_UPDATE_MATERIAL, number, Codec::Encode(Diamonds(1))});
    }
    EXPECT_EQ(client.Decode(talk(reports)).at(0).cmd, eSTC_ERROR_FLOW);
    EXPECT_THROW(talk(reports), std::runtime_error);
}

TEST(GameServer, RefusesAClientAfterALoginElsewhere)
{
    GameServer server(":memory:");
    Client first{server}, second{server};
    auto account = first.Register();
    second.Login(account);
    auto answer = server.Answer(first.session, {eCTS_GAMESER_UPDATE_MATERIAL, 2, Codec::Encode(Diamonds(1))});
    EXPECT_EQ(answer->cmd, sSTC_GAMESER_LINK_ERROR);
    EXPECT_EQ(second.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(1)), 1);

    RechargeProto::Create_ticket_request purchase;
    purchase.mutable_info()->set_type(RechargeProto::RECHARGE_TYPE_NORMAL);
    purchase.mutable_info()->set_value(100);
    purchase.mutable_info()->set_identifier(31);
    auto ticket = second.Ask<RechargeProto::Create_ticket_response>(eCTS_CREATE_TICKET, purchase);
    RechargeProto::Web_verification_request proof;
    proof.set_ticket_id(engine::ToText(ticket.ticket_id()));
    proof.set_receipt(DesktopNative::Receipt(ticket.ticket_message(), "welcome_6"));
    server.TakeReceipt(Codec::Encode(proof));
    EXPECT_TRUE(server.News(first.session).empty()) << "the first client has taken the news of the goods";
    EXPECT_FALSE(server.News(second.session).empty());
}

TEST(GameServer, AnswersEveryMessageWithSuccess)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    int answered = 0;
    for (int32_t cmd = 1; cmd < 0x14000; cmd += 2) {
        // Purchases and requests for festivals and activities may be refused, because they are empty or late.
        if (cmd >= eCTS_DEAL_MARKET && cmd <= eCTS_CMD_ACT_EVOLVE_MONSTER) continue;
        if (cmd >= eCTS_EVENT_BUY_TICKET && cmd <= eCTS_EVENT_COMPLETE_TASK) continue;
        if (cmd == eCTS_EVENT_EXCHANGE_SCORE_REWARD || cmd == eCTS_EVENT_MERGE_REWARD) continue;
        if (cmd == eCTS_GAMESER_BUY_SPECIAL_ITEM) continue;
        if (!ReplyRule::Find(cmd + 1)) continue;  // there is no such message
        auto answer = server.Answer(client.session, {cmd, 1, ""});
        ASSERT_TRUE(answer) << std::hex << cmd;
        answered++;
        const ReplyRule* rule = ReplyRule::Find(answer->cmd);
        if (!rule->type) continue;
        std::unique_ptr<google::protobuf::Message> reply(rule->type->New());
        ASSERT_TRUE(answer->data && Codec::ParseInto(*answer->data, *reply)) << std::hex << cmd;
        bool isForMembers = cmd > eCTS_ALLIANCE_CHAT_EVENT && cmd <= eCTS_ALLIANCE_EXTEND_EVENT;
        EXPECT_TRUE(isForMembers || rule->judge(reply.get()).reloadReason.empty()) << std::hex << cmd;
    }
    EXPECT_GT(answered, 120);
}

TEST(GameServer, AppliesReportedChangesToTheIsland)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    auto cell = [](uint32_t x, uint32_t y) {
        Coord coord;
        coord.set_x(x);
        coord.set_y(y);
        return coord;
    };

    // An egg, a loot ball with two objects and a dragon appear. Then the egg moves.
    Update_object_event event;
    auto* egg = event.add_add_object();
    *egg->mutable_coord() = cell(3, 4);
    egg->mutable_object()->set_id(501);
    auto* ball = event.add_add_floating();
    ball->add_include_objects()->set_id(601);
    ball->add_include_objects()->set_id(602);
    auto* dragon = event.add_add_monster();
    dragon->mutable_identity()->set_only_id(1);
    dragon->mutable_identity()->set_monster_id(701);
    dragon->set_ap(3);
    client.Report(2, eCTS_GAMESER_UPDATE_OBJECT, event);

    Update_object_event move;
    move.add_remove_coord()->set_id(501);
    *move.mutable_remove_coord(0)->mutable_coord() = cell(3, 4);
    *move.add_add_object() = *egg;
    *move.mutable_add_object(0)->mutable_coord() = cell(34, 34);
    client.Report(4, eCTS_GAMESER_UPDATE_OBJECT, move);

    // The second object leaves the ball; the dragon harvests it.
    Update_floating_event open;
    open.set_type(UPDATE_FLOATING_TYPE_UPDATE);
    open.add_remove_included_objects(1);
    auto* placed = open.mutable_update_object()->add_add_object();
    *placed->mutable_coord() = cell(0, 0);
    placed->mutable_object()->set_id(602);
    client.Report(6, eCTS_GAMESER_UPDATE_FLOATING, open);
    Monster_collect_event harvest;
    *harvest.mutable_identity() = dragon->identity();
    harvest.set_remove_ap(1);
    *harvest.add_remove_coord() = cell(0, 0);
    client.Report(8, eCTS_GAMESER_MONSTER_COLLECT, harvest);

    Login_data game = client.Game();
    const Camp_data& island = game.game_data().camp_data();
    auto at = [&](int x, int y) { return island.grid(y + x * 35).entity().id(); };
    EXPECT_EQ(at(3, 4), 0u);
    EXPECT_EQ(at(34, 34), 501u);
    EXPECT_EQ(at(0, 0), 0u);
    ASSERT_EQ(island.floating_size(), 1);
    ASSERT_EQ(island.floating(0).include_objects_size(), 1);
    EXPECT_EQ(island.floating(0).include_objects(0).id(), 601u);
    EXPECT_EQ(game.game_data().monster_list(0).list(0).ap(), 2u);

    // A cell outside the island must not crash the server.
    *move.mutable_add_object(0)->mutable_coord() = cell(4000000000, 7);
    EXPECT_EQ(client.Report(10, eCTS_GAMESER_UPDATE_OBJECT, move), 1);
}

TEST(GameServer, GivesNewPlayersAnIslandOfUnusedObjects)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    const Login_data game = client.Game();
    auto at = [&](int x, int y) { return game.game_data().camp_data().grid(y + x * 35); };
    EXPECT_EQ(at(8, 2).entity().id(), 55001u);
    EXPECT_EQ(at(8, 2).state(), GRID_STATE_UNLOCK_AND_CURED);
    EXPECT_EQ(at(0, 0).state(), GRID_STATE_LOCKED);
    EXPECT_FALSE(at(0, 0).has_terrain());
    int tapped = 0;
    for (const Grid_data& cell : game.game_data().camp_data().grid()) {
        const auto* row = TableDataMgr::GetSingleTapEventData(int32_t(cell.entity().id()));
        EXPECT_EQ(cell.entity().left_tap_count(), row ? row->clickTimes[1] : 0);
        tapped += row != nullptr;
    }
    EXPECT_GT(tapped, 0);
}

TEST(GameServer, TakesFromTheMapHowDeadLockedLandIs)
{
    engine::ScratchFolder folder;
    Login_response account;
    Camp_data map;
    {
        GameServer server(folder.Path("players.db"));
        Client client{server};
        account = client.Register();
        map = client.Game().game_data().camp_data();
        Update_terrain_event older;  // makes the island one that was begun on an older map
        for (const Grid_data& cell : map.grid()) {
            Update_terrain_info& change = *older.add_list();
            *change.mutable_coord() = cell.coord();
            change.set_type(UPDATE_TERRAIN_TYPE_LEVEL);
            change.set_dead_level(20);
        }
        client.Report(2, eCTS_GAMESER_UPDATE_TERRAIN_STATE, older);
    }
    GameServer server(folder.Path("players.db"));
    Client client{server};
    client.Login(account);
    const Login_data game = client.Game();
    for (int i = 0; i < map.grid_size(); i++) {
        const Grid_data& cell = map.grid(i);
        EXPECT_EQ(game.game_data().camp_data().grid(i).dead_level(), cell.seallock_id() ? cell.dead_level() : 20u);
    }
}

TEST(GameServer, GivesTheAnswerThatATestHasSet)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    Game_common_response refusal;
    refusal.set_status(GAME_COMMON_STATUS_LESS_MONEY);
    server.Reply(refusal);
    EXPECT_EQ(client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(5)), GAME_COMMON_STATUS_LESS_MONEY);
    EXPECT_EQ(client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(5)), GAME_COMMON_STATUS_SUCCESS);
}

TEST(GameServer, TakesPricesAndLevelsFromTheTables)
{
    TestGame game;
    ShopData& egg = game.Row<ShopData>(7);
    egg = {.id = 7, .price = 10, .priceLimit = 20, .costIncrease = 6, .currency = MATERIAL_DIAMOND};
    game.Row<MapUnlockData>(3).area = {1, 2, 30, 4, 99, 99};

    GameServer server(":memory:");
    Client client{server};
    client.Register();
    client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Diamonds(100));
    uint64_t before = client.Game().essential_data().diamond();
    Shop_event purchase;
    purchase.set_operate(SHOP_BUY);
    purchase.set_type(EGGS_SHOP);
    purchase.mutable_data()->set_id(7);
    for (uint32_t count : {1, 2, 3}) {
        purchase.mutable_data()->set_buy_count(count);
        client.Report(int32_t(2 + 2 * count), eCTS_GAMESER_ACT_SHOP, purchase);
    }
    EXPECT_EQ(client.Game().essential_data().diamond(), before - 10 - 16 - 20);

    game.Row<ConstValue>(405).value = 3;
    before = client.Game().essential_data().diamond();
    AP_act_event strength;
    strength.set_type(AP_ACT_TYPE_USE_DIAMOND_BUY_AP);
    strength.set_count(6);
    EXPECT_EQ(client.Ask<Game_common_response>(eCTS_GAMESER_ACT_AP, strength).status(), GAME_COMMON_STATUS_SUCCESS);
    EXPECT_EQ(client.Game().game_data().ap_data().ap(), 36u);
    EXPECT_EQ(client.Game().essential_data().diamond(), before - 18);

    const auto& levels = TableDataMgr::GetAllRoleExpDatas();
    client.Report(10, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_EXP, levels[0]->exp + levels[1]->exp + 3));
    EXPECT_EQ(client.Game().essential_data().level(), uint32_t(levels[2]->id));
    EXPECT_EQ(client.Game().essential_data().exp(), 3u);

    Update_terrain_event seal;
    auto* cell = seal.add_list();
    cell->set_type(UPDATE_TERRAIN_TYPE_STATE);
    cell->mutable_coord()->set_x(30);
    cell->mutable_coord()->set_y(4);
    cell->set_state(GRID_STATE_LOCKED);
    client.Report(12, eCTS_GAMESER_UPDATE_TERRAIN_STATE, seal);
    Unlock_foggy_event unlock;
    unlock.set_id(3);
    client.Report(14, eCTS_GAMESER_UNLOCK_FOGGY, unlock);
    const Login_data saved = client.Game();
    EXPECT_EQ(saved.game_data().camp_data().grid(4 + 30 * 35).state(), GRID_STATE_UNLOCK_AND_CURED);
}

TEST(GameServer, BindsNoOutsideAccountThatHasAnIsland)
{
    GameServer server(":memory:");
    Login_event outside;
    outside.set_type(PLATFORM_TYPE_ACCOUNT);
    outside.set_platform("somebody");
    Client first{server}, second{server};
    auto owner = first.Ask<Login_response>(eCTS_LOGIN_CHECK, outside);
    for (int32_t number : {2, 4}) first.Report(number, eCTS_GAMESER_MODIFY_BASE_INFO, Modify_base_info_event());
    second.Register();
    Login_bind_event bind;
    bind.set_type(outside.type());
    bind.set_platform_uid("somebody");
    EXPECT_EQ(second.Ask<Login_response>(eCTS_LOGIN_BIND, bind).status(), LOGIN_STATUS_BIND_ERR);
    EXPECT_EQ(first.Ask<Login_response>(eCTS_LOGIN_BIND, bind).status(), LOGIN_STATUS_BIND_SUCCESS);
    bind.set_platform_uid("somebody else");
    EXPECT_EQ(second.Ask<Login_response>(eCTS_LOGIN_BIND, bind).status(), LOGIN_STATUS_BIND_SUCCESS);
    EXPECT_EQ(Client{server}.Ask<Login_response>(eCTS_LOGIN_CHECK, outside).user_id(), owner.user_id());
}

// Guests have no id at an outside platform, so an empty one fits all of them.
TEST(GameServer, AsksGuestsForTheirPassword)
{
    GameServer server(":memory:");
    Client{server}.Register();
    EXPECT_EQ(Client{server}.Ask<Login_response>(eCTS_LOGIN_CHECK).status(), LOGIN_STATUS_ERROR_PLATFORM);
}

TEST(GameServer, AcceptsIdentityCardsOnlyAfterTheLogin)
{
    GameServer server(":memory:");
    Client client{server};
    Id_card_cert_event event;
    event.set_id_card("11010519491231002X");
    auto prove = [&] { return client.Ask<Id_card_cert_response>(eCTS_LOGIN_ID_CARD_CERT, event).status(); };
    EXPECT_EQ(prove(), ID_CARD_CERT_STATUS_SYSTEM_ERROR);
    auto account = client.Register();
    EXPECT_EQ(prove(), ID_CARD_CERT_STATUS_SUCCESS);
    EXPECT_EQ(client.Login(account).birthdate(), "19491231");
}

// A web page can make the player's browser send requests to both ports.
TEST(GameServer, ClosesTheConnectionOfABrowser)
{
    GameServer server(":memory:");
    auto talk = conversations::Play(server);
    talk("");
    EXPECT_THROW(talk("POST / HTTP/1.1\r\n\r\n"), std::runtime_error);
    auto web = conversations::Web(0, "");
    EXPECT_THROW(web("POST /contact_us HTTP/1.1\r\nOrigin: null\r\n\r\n"), std::runtime_error);
}

TEST(GameServer, StoresThePictureOfAnOutsideAccount)
{
    GameServer server(":memory:");
    Client client{server};
    Login_event outside;
    outside.set_platform("somebody");
    outside.set_url("https://face");
    client.Ask<Login_response>(eCTS_LOGIN_CHECK, outside);
    EXPECT_EQ(client.Game().player_data().url_icon(), outside.url());

    Client guest{server};
    guest.Register();
    Login_bind_event bind;
    bind.set_platform_uid("somebody else");
    bind.set_icon_url("https://another");
    guest.Ask<Login_response>(eCTS_LOGIN_BIND, bind);
    EXPECT_EQ(guest.Game().player_data().url_icon(), bind.icon_url());
}

TEST(GameServer, LimitsGold)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    int32_t number = 0;
    for (auto [count, held] : {std::pair(4450, 4950), {100, 5000}, {100, 5000}, {-50, 4950}}) {
        client.Report(number += 2, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_MONEY, count));
        EXPECT_EQ(client.Game().essential_data().coin(), uint64_t(held)) << count;
    }
}

TEST(GameServer, StorehousesRaiseTheLimitOfGold)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    constexpr int32_t treasury = 30303;
    uint32_t room = 5000 + uint32_t(TableDataMgr::GetSingleBuildingAttributesData(treasury)->coinStorage);
    Update_object_event built;
    built.add_add_object()->mutable_coord()->set_x(8);
    built.mutable_add_object(0)->mutable_object()->set_id(treasury);
    client.Report(2, eCTS_GAMESER_UPDATE_OBJECT, built);
    client.Report(4, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_MONEY, 1'000'000));
    EXPECT_EQ(client.Game().essential_data().coin(), room);
    EXPECT_EQ(client.Game().game_data().limit_money(), room) << "the client does not learn the new limit";
    EXPECT_EQ(client.Game().game_data().limit_stone(), 5000u);
}

TEST(GameServer, RemembersVipGiftsUntilTheyAreTaken)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    auto owed = [&] {
        uint32_t count = 0;
        const Login_data game = client.Game();
        for (const Common_item& gift : game.vip_data().reward_data().list()) count += gift.count();
        return count;
    };
    const auto& levels = TableDataMgr::GetAllVIPDatas();
    client.Report(2, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_VIP_EXP, levels[0]->exp));
    Receive_vip_reward_event taken;
    const Login_data game = client.Game();
    for (const Common_item& gift : game.vip_data().reward_data().list()) {
        for (uint32_t i = 0; i < gift.count(); i++) {
            taken.mutable_add_floating()->add_include_objects()->set_id(gift.id());
        }
    }
    uint32_t first = owed();
    ASSERT_GT(first, 0u);
    client.Report(4, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_VIP_EXP, levels[1]->exp));
    uint32_t both = owed();
    client.Report(6, eCTS_GAMESER_GET_VIP_REWARD, taken);
    EXPECT_EQ(owed(), both - first);
}

TEST(GameServer, CountsFreeItemsDayByDay)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Client client{server};
    client.Register();
    Update_specail_item_event gain;
    gain.set_limit(true);
    gain.add_data_list()->set_id(9);
    gain.mutable_data_list(0)->set_count(20);
    client.Report(2, eCTS_GAMESER_UPDATE_SPECIAL_ITEM, gain);
    auto extend = [&] { return client.Ask<Extend_data_response>(eCTS_GAMESER_GET_EXTEND_DATA).extend_data(); };
    EXPECT_EQ(extend().limit().list(0).count(), 20u);
    now += 86400'000;
    EXPECT_EQ(extend().limit().list_size(), 0);
    EXPECT_EQ(extend().bag(0).count(), 20u);
}

TEST(GameServer, CountsStaminaStarsAndChestsOfChapters)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Client client{server};
    client.Register();
    int32_t number = 0;
    auto report = [&](int32_t cmd, const auto& event) { client.Report(number += 2, cmd, event); };

    Start_level_event entering;
    entering.set_level(1);
    entering.set_need_ap_count(3);
    report(eCTS_GAMESER_ENTER_LEVEL, entering);
    EXPECT_EQ(client.Game().game_data().ap_data().ap(), 27u);
    now += 1000 * (2 * TableDataMgr::GetSingleVIPData(0)->apRecoverTime + 1);
    report(eCTS_GAMESER_ENTER_LEVEL, entering);
    EXPECT_EQ(client.Game().game_data().ap_data().ap(), 26u)
        << "the two points of stamina that recovered meanwhile are missing";
    EXPECT_GT(client.Game().game_data().ap_data().next_ap_time(), uint64_t(now / 1000));

    Finish_level_event won;
    won.set_level(1);
    for (uint32_t stars : {2, 3, 3}) {
        won.mutable_chapter_info()->set_star_count(stars);
        report(eCTS_GAMESER_FINISH_LEVEL, won);
    }
    EXPECT_EQ(client.Game().game_data().camp_data().star(), 3u) << "a star was counted twice or not at all";

    won.set_box_id(72501);
    won.set_config_index(1);
    report(eCTS_GAMESER_FINISH_LEVEL, won);
    Act_level_treasure_box_event opening;
    opening.set_type(ACT_TREASURE_BOX_TYPE_GET);
    opening.set_place(BOX_LAY_PLACE_FLOATING);
    opening.mutable_object()->mutable_object()->add_include_objects()->set_id(72501);
    report(eCTS_GAMESER_ACT_TREASURE_BOX, opening);
    const Login_data game = client.Game();
    ASSERT_EQ(game.game_data().camp_data().floating_size(), 1);
    EXPECT_EQ(game.game_data().camp_data().floating(0).include_objects(0).id(), 72501u);
    EXPECT_TRUE(game.game_data().treasure_data().level_box().box_list(0).is_empty());
}

TEST(GameServer, EndsWaitsThatBeganBeforeItsClockWasSetBack)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Client client{server};
    client.Register();
    Start_level_event entering;
    entering.set_need_ap_count(3);
    client.Report(2, eCTS_GAMESER_ENTER_LEVEL, entering);
    Get_daily_box_event gift;
    gift.set_finish_time(uint64_t(now / 1000 + 82800));
    client.Report(4, eCTS_GAMESER_GET_DAILY_BOX, gift);
    Alliance_shop_event goods;
    goods.set_type(ACT_ALLIANCE_SHOP_TYPE_REFRESH);
    client.Report(6, eCTS_GAMESER_ALLIANCE_SHOP, goods);
    EXPECT_GT(client.Game().game_data().treasure_data().daily_box().finish_time(), uint64_t(now / 1000));
    now -= 28 * 86400'000ll;
    EXPECT_EQ(client.Game().game_data().treasure_data().daily_box().finish_time(), 0u);
    EXPECT_EQ(client.Game().game_data().extend_data().alliance_shop().next_refresh_time(), 0u);
    now += 86400'000;
    EXPECT_EQ(client.Game().game_data().ap_data().ap(), 30u);
}

TEST(GameServer, RecoversExtraStaminaOfAVipLevelPointByPoint)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Client client{server};
    client.Register();
    const VIPData &first = *TableDataMgr::GetSingleVIPData(0), &second = *TableDataMgr::GetSingleVIPData(1);
    auto stamina = [&] { return client.Game().game_data().ap_data(); };

    Start_level_event entering;
    entering.set_need_ap_count(3);
    client.Report(2, eCTS_GAMESER_ENTER_LEVEL, entering);
    now += 86400'000;  // a day later all stamina has come back
    client.Report(4, eCTS_GAMESER_UPDATE_MATERIAL, Gain(MATERIAL_VIP_EXP, first.exp));
    EXPECT_EQ(stamina().ap(), uint32_t(first.apLimit));
    now += 1000 * second.apRecoverTime;
    EXPECT_EQ(stamina().ap(), uint32_t(first.apLimit) + 1);
}

TEST(GameServer, GivesTheMarketsPresentPrizesThoughThePlayersPartIsOlder)
{
    engine::ScratchFolder folder;
    GameServer server(folder.Path("players.db"));
    server.SetClock(1'800'230'400'000);  // 18 January 2027, a day of the market
    Client client{server};
    client.Register();
    Festival_exchange_event trade;
    trade.set_add_score(1000);
    client.Report(2, eCTS_GAMESER_FESTIVAL_EXCHANGE, trade);
    engine::Database stored(folder.Path("players.db"));
    auto part = Codec::Parse<Large_festival_event_data>(stored.Query("SELECT data FROM festivals")[0][0].Text());
    part->mutable_exchange()->mutable_score_reward_config()->mutable_list(0)->set_id(55001);
    stored.Run("UPDATE festivals SET data = ?", Codec::Encode(*part));

    Exchange_score_reward_event first;
    first.set_score_level(1);
    client.Ask<Large_festival_event_common_response>(eCTS_EVENT_EXCHANGE_SCORE_REWARD, first);
    auto plan = client.Ask<Get_festival_open_data_response>(eCTS_EVENT_GET_OPEN_DATA).data().exchange();
    const Login_data game = client.Game();
    ASSERT_EQ(game.game_data().camp_data().floating_size(), 1);
    EXPECT_EQ(game.game_data().camp_data().floating(0).include_objects(0).id(),
              plan.score_reward_config().list(0).id());
}

TEST(GameServer, FindsLootBallsByTheirContents)
{
    GameServer server(":memory:");
    Client client{server};
    client.Register();
    auto ball = [](uint32_t id) {
        Map_object_data made;
        made.add_include_objects()->set_id(id);
        return made;
    };
    Update_floating_event event;
    event.set_type(UPDATE_FLOATING_TYPE_ADD);
    int32_t number = 0;
    for (uint32_t id : {601, 602, 602}) {
        *event.mutable_floating_object() = ball(id);
        client.Report(number += 2, eCTS_GAMESER_UPDATE_FLOATING, event);
    }
    event.set_type(UPDATE_FLOATING_TYPE_DELETE);
    event.set_index(0);  // the client's place for the second ball, which differs from the server's
    EXPECT_EQ(client.Report(number += 2, eCTS_GAMESER_UPDATE_FLOATING, event), GAME_COMMON_STATUS_SUCCESS);
    *event.mutable_floating_object() = ball(603);
    EXPECT_NE(client.Report(number += 2, eCTS_GAMESER_UPDATE_FLOATING, event), GAME_COMMON_STATUS_SUCCESS);
    const Login_data game = client.Game();
    const auto& left = game.game_data().camp_data().floating();
    ASSERT_EQ(left.size(), 2);
    EXPECT_EQ(left[0].include_objects(0).id(), 601u);
    EXPECT_EQ(left[1].include_objects(0).id(), 602u);
}

// The store's proof of a payment may arrive days later.
TEST(GameServer, DeliversWhatWasPaidForAfterItsOfferHasEnded)
{
    GameServer server(":memory:");
    int64_t now = 1798761600 + 29 * 86400;  // a day of the calendar with a sale for 18 yuan
    server.Now = [&now] { return now * 1000; };
    Client client{server};
    Login_response account = client.Register();
    uint64_t gems = client.Game().essential_data().diamond();
    constexpr int32_t landOfTheFirstPurchase = 501;
    ASSERT_TRUE(saved_island::IsLocked(client.Game(), landOfTheFirstPurchase));
    RechargeProto::Create_ticket_request purchase;
    const auto all = client.Ask<Get_all_activity_data_response>(eCTS_GET_ACTIVITY_INFO);
    for (const Activity_base_data& activity : all.data()) {
        if (activity.recharge_code() == "45") purchase.mutable_info()->set_value(activity.only_id());
    }
    purchase.mutable_info()->set_type(RechargeProto::RECHARGE_TYPE_ACTIVITY);
    purchase.mutable_info()->set_identifier(45);
    auto ticket = client.Ask<RechargeProto::Create_ticket_response>(eCTS_CREATE_TICKET, purchase);
    ASSERT_EQ(ticket.status(), RechargeProto::CREATE_TICKET_STATUS_SUCCESS);

    now += 5 * 86400;
    RechargeProto::Web_verification_request proof;
    proof.set_ticket_id(engine::ToText(ticket.ticket_id()));
    proof.set_receipt(DesktopNative::Receipt(ticket.ticket_message(), "sale_18"));
    server.TakeReceipt(Codec::Encode(proof));
    EXPECT_EQ(client.Game().essential_data().diamond(), gems + 60);
    EXPECT_FALSE(saved_island::IsLocked(client.Game(), landOfTheFirstPurchase))
        << "the first purchase did not open its land";
    EXPECT_EQ(client.Login(account).month_recharge(), 18u)
        << "the month's payments, which limit what minors may buy, are wrong";
}

TEST(Calendar, CanBeReadForAWholeYear)
{
    TestGame game;
    try {
        activities::CheckCalendar(1798761600);  // the first of January 2027
    } catch (const engine::JsonError& fault) {
        FAIL() << fault.what();
    }
}
