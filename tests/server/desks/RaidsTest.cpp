#include <network.pb.h>

#include <set>

#include "engine/core/Random.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "server/GameServer.h"

namespace {

// A player who raids by sending messages to the server, without a client.
struct Raider {
    GameServer& server;
    GameServer::Session session;

    template <class Reply>
    Reply Ask(int32_t cmd, const google::protobuf::Message& request = GameProto::Login_event())
    {
        return Codec::Parse<Reply>(*server.Answer(session, {cmd, 1, Codec::Encode(request)})->data).value();
    }
    GameProto::Plunder_response Ask(GameProto::Plunder_operate operate, uint32_t enemy = 0, uint32_t stars = 0)
    {
        GameProto::Plunder_event event;
        event.set_operate(operate);
        event.set_enemy_id(enemy);
        event.mutable_check_data()->set_star_level(stars);
        return Ask<GameProto::Plunder_response>(NetAPIDef::eCTS_PLUNDER_EVENT, event);
    }
    void WinTrophies(int32_t count)
    {
        GameProto::Update_material_event gift;
        gift.add_list()->set_data_type(GameProto::MATERIAL_TROPHY);
        gift.mutable_list(0)->set_count(count);
        Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, gift);
    }
    void Join(uint32_t alliance)
    {
        GameProto::Join_alliance_event join;
        join.set_alliance_id(alliance);
        Ask<GameProto::Join_alliance_response>(NetAPIDef::eCTS_ALLIANCE_JOIN, join);
    }
    GameProto::Login_data LogIn()
    {
        if (!session.user) Ask<GameProto::Login_response>(NetAPIDef::eCTS_LOGIN_GUEST_REGISTER);
        return Ask<GameProto::Login_data>(NetAPIDef::eCTS_GAMESER_GET_GAME_INFO);
    }
};

}  // namespace

TEST(Raid, IsSettledOnceHoweverOftenTheServerIsAsked)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    ASSERT_EQ(found.state(), GameProto::PLUNDER_WAR_STATE_SUCCESS);
    EXPECT_GT(found.grid_size(), 0);
    EXPECT_GT(found.defense_army_size(), 0);
    auto settle = [&](uint32_t stars) {
        auto verdict = raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, found.dest_user_id(), stars);
        return verdict.result_data().my_rank().trophy();
    };
    auto trophies = settle(3);
    EXPECT_GT(trophies, 0u);
    EXPECT_EQ(settle(3), trophies);
    EXPECT_EQ(settle(0), trophies);
    EXPECT_EQ(raider.LogIn().essential_data().trophy(), trophies);
    EXPECT_EQ(raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, 1, 3).state(), GameProto::PLUNDER_WAR_STATE_FAILED);
}

TEST(Raid, FindsWeakOpponentsForANewcomerInAnAlliance)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.Join(901);
    for (int visit = 0; visit < 10; visit++) {  // each search leaves out opponents who were met lately
        // The weakest opponents have up to 229 trophies, depending on the week.
        EXPECT_LT(raider.Ask(GameProto::PLUNDER_OPERATE_MATCH).rank_data().trophy(), 240u);
    }
}

TEST(Raid, FindsFifteenOpponentsInTurnForAPlayerWithManyTrophies)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(2400);
    std::set<uint32_t> met;
    for (int i = 0; i < 15; i++) met.insert(raider.Ask(GameProto::PLUNDER_OPERATE_MATCH).dest_user_id());
    EXPECT_EQ(met.size(), 15u);
}

TEST(Raid, NeverGoesToAFriendOfTheSameAlliance)
{
    GameServer server(":memory:");
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(1000);  // with so many trophies, most opponents are members of alliance 903
    raider.Join(903);
    ASSERT_EQ(raider.LogIn().player_data().alliance_id(), 903u);
    for (int i = 0; i < 10; i++) {
        auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
        ASSERT_EQ(found.state(), GameProto::PLUNDER_WAR_STATE_SUCCESS);
        EXPECT_NE(found.player_data().alliance_id(), 903u) << found.player_data().name();
    }
}

TEST(Raid, HappensToPlayersWhoAreAway)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000, hours = 3600'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    auto visitors = [&] { return owner.LogIn().plunder_data().history_list().history_info_size(); };
    EXPECT_EQ(visitors(), 0);
    now += 7 * hours;
    EXPECT_EQ(visitors(), 0) << "a player without trophies was raided";
    uint32_t beaten = owner.Ask(GameProto::PLUNDER_OPERATE_MATCH).dest_user_id();
    owner.Ask(GameProto::PLUNDER_OPERATE_VERIFY, beaten, 3);
    now += 7 * hours;
    EXPECT_EQ(visitors(), 1);
    EXPECT_EQ(visitors(), 1);
}

TEST(Raid, DoesNotHappenWhileTheShieldHolds)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000, hours = 3600'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    owner.WinTrophies(600);
    GameProto::Buy_plunder_time shield;
    shield.set_id(1);
    owner.Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_BUY_PROTECT_TIME, shield);  // for eight hours
    now += 24 * hours;
    engine::Random::Shared().Queue({20 * 3600});  // the raid's time, in seconds before the login
    EXPECT_EQ(owner.LogIn().plunder_data().history_list().history_info_size(), 0);
    now += 24 * hours;
    engine::Random::Shared().Queue({10 * 3600});
    const GameProto::Login_data raided = owner.LogIn();
    ASSERT_EQ(raided.plunder_data().history_list().history_info_size(), 1);
    EXPECT_EQ(int64_t(raided.plunder_data().history_list().history_info(0).start_time()), (now - 10 * hours) / 1000);
}

TEST(Raid, LetsLandDieInAllPartsOfTheIsland)
{
    GameServer server(":memory:", {"Map_Raid_10@20"});
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    for (int day = 0; day < 30; day++) {
        owner.WinTrophies(50);
        now += 24 * 3600'000;
        owner.LogIn();
    }
    const GameProto::Login_data raided = owner.LogIn();
    const auto& dead = raided.plunder_data().coord_list();
    std::set<std::pair<uint32_t, uint32_t>> places;
    for (const GameProto::Coord& cell : dead) places.emplace(cell.x(), cell.y());
    EXPECT_GT(places.size(), size_t(dead.size()) / 2) << "the same cells die again and again";
}

TEST(Raid, ComesFromAnotherNeighbourEachTimeWhoCanBePaidBack)
{
    GameServer server(":memory:", {"Map_BaseCamp@10"});
    int64_t now = 1'800'000'000'000;
    server.Now = [&] { return now; };
    Raider owner{server};
    owner.LogIn();
    owner.WinTrophies(600);
    GameProto::Plunder_army_data army;
    for (int i = 0; i < 5; i++) army.add_defense_army()->mutable_identity()->set_monster_id(50110);
    owner.Ask<GameProto::Game_common_response>(NetAPIDef::eCTS_GAMESER_UPDATE_ARMY_INFO, army);
    for (int day = 0; day < 4; day++) {
        now += 24 * 3600'000;
        owner.LogIn();
    }
    std::set<uint32_t> raiders;
    const GameProto::Login_data game = owner.LogIn();
    for (const auto& raid : game.plunder_data().history_list().history_info()) {
        raiders.insert(raid.enemy_id());
        EXPECT_TRUE(raid.win_flag()) << "the greatest dragons were beaten";
        EXPECT_EQ(owner.Ask(GameProto::PLUNDER_OPERATE_REVENGE, raid.enemy_id()).state(),
                  GameProto::PLUNDER_WAR_STATE_SUCCESS);
    }
    EXPECT_EQ(raiders.size(), 4u);
}

TEST(Raid, BringsLettersWithTheArenasRewardAndWhatWasLeftOfTheDays)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    raider.Ask(GameProto::PLUNDER_OPERATE_VERIFY, found.dest_user_id(), 3);
    constexpr uint64_t arena = 28400111, day = 28400113;
    auto rewards = [&](uint64_t title) {
        raider.LogIn();
        int count = 0;
        auto mail = raider.Ask<GameProto::Get_mail_list_response>(NetAPIDef::eCTS_MESSAGE_GET_MAIL_LIST);
        for (const auto& letter : mail.list().list()) {
            count += letter.title_id() == title && letter.reward_list_size() == 3;
        }
        return count;
    };
    for (uint64_t title : {arena, day}) EXPECT_EQ(rewards(title), 0);
    now += week;
    for (uint64_t title : {arena, day, arena, day}) EXPECT_EQ(rewards(title), 1);
}

TEST(Raid, OpponentsHaveTheTrophiesOfTheRankingWhichChangeEachWeek)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    auto ranked = [&](uint32_t user) {
        GameProto::Rank_event event;
        event.set_type(GameProto::RANK_TYPE_PLUNDER);
        auto ranking = raider.Ask<GameProto::Rank_response>(NetAPIDef::eCTS_RANK_REQUEST_RANK_EVENT, event);
        return std::ranges::find(ranking.data().info(), user, &GameProto::Rank_info::user_id)->score();
    };
    auto found = raider.Ask(GameProto::PLUNDER_OPERATE_MATCH);
    GameProto::Get_more_info_event event;
    event.set_dst_user_id(found.dest_user_id());
    auto card = raider.Ask<GameProto::Get_more_info_response>(NetAPIDef::eCTS_FRIEND_GET_USER_MORE_INFO, event);
    EXPECT_EQ(found.rank_data().trophy(), ranked(found.dest_user_id()));
    EXPECT_EQ(card.essential().trophy(), ranked(found.dest_user_id()));
    now += week;
    EXPECT_NE(found.rank_data().trophy(), ranked(found.dest_user_id()));
}

TEST(Raid, NamesThePlayerAmongLastWeeksBest)
{
    GameServer server(":memory:");
    int64_t now = 1'800'000'000'000, week = 7 * 24 * 3600'000;
    server.Now = [&] { return now; };
    Raider raider{server};
    raider.LogIn();
    raider.WinTrophies(9000);
    auto best = [&] {
        auto arena = raider.Ask<GameProto::Plunder_rank_response>(NetAPIDef::eCTS_PLUNDER_RANK_EVENT);
        return arena.week().info_list(0).score();
    };
    EXPECT_NE(best(), 9000u) << "the player was not here last week";
    now += week;
    EXPECT_EQ(best(), 9000u);
    raider.LogIn();  // now he loses some of them
    EXPECT_EQ(best(), 9000u);
}
