#include "engine/assets/Json.h"
#include "engine/core/Format.h"
#include "engine/net/Http.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

struct Guest : SmallMap {
    Guest() : SmallMap({"..."})
    {
        Step(6);  // the server accepts gift codes only once it has stored the player's visit
    }
    void On(int64_t day)  // sets the server's date, in days since 1970
    {
        server.Now = [day] { return day * 86'400'000; };
    }
    int32_t Ask(const std::string& user, const std::string& code)
    {
        auto answer =
            server.Post("/useActivationCode", engine::Format(R"({"user_id":"{0}","code":"{1}"})", user, code));
        return engine::Json::Parse(answer.value()).Get<int32_t>("code");
    }
};

constexpr int64_t january = 20833, february = january + 31;  // 15 January and 15 February 2027, in days since 1970

}  // namespace

TEST(GiftCodes, EachPlayerGetsAGiftOnce)
{
    Guest game;
    game.Show("RedeemActivityUI");
    auto* field = UIMgr::CurrentUI()->node->GetWithin<engine::InputField>();
    game.Tap("RedeemActivityUI/redeemButton");
    int32_t gems = PlayerData::CurrentGem();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Tap("RedeemActivityUI/codeInputField");
    game.driver->Type("Hello-Dragon 龙!");
    EXPECT_EQ(field->Text(), "HelloDragon");
    game.Tap("RedeemActivityUI/redeemButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 10);
    ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().back().object_list.size(), 3u);
    EXPECT_EQ(game.Ask(engine::Format("{0}", PlayerData::UserID()), "HELLODRAGON"), 3);
    game.Step(1);
    ASSERT_TRUE(game.Visible("getObjectUI"));
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_FALSE(game.Visible("getObjectUI")) << "the field behind the rewards still takes the key";

    game.Tap("RedeemActivityUI/codeInputField");
    game.driver->Type("MERGE6");
    game.Tap("RedeemActivityUI/redeemButton");
    game.Step(0.5);
    game.Tap("RedeemActivityUI/codeInputField");
    game.driver->Type("x");
    EXPECT_EQ(field->Text(), "MERGE6x") << "only a code that was used gives way to the next one";
}

TEST(GiftCodes, TheServerSaysWhatIsWrong)
{
    Guest game;
    const std::string me = engine::Format("{0}", PlayerData::UserID());
    struct Case {
        int64_t day;
        std::string user, code;
        int32_t answer;
    };
    const Case cases[] = {
        {january, me, "NOSUCHCODE", 2}, {january, me, "FIREWORKS", 5},        {february, me, "FIREWORKS", 0},
        {february, me, "fireworks", 3}, {february, "4711", "MERGE5", 6},      {february, "-1", "MERGE5", 6},
        {february, me, "' OR 1=1", 2},  {february + 365, me, "FIREWORKS", 0},
    };
    for (const Case& one : cases) {
        game.On(one.day);
        EXPECT_EQ(game.Ask(one.user, one.code), one.answer) << one.user << " " << one.code;
    }
    game.On(january);
    EXPECT_EQ(game.Ask(me, game.server.Post("/giftCode", "").value()), 0)
        << "the code that the server publishes does not work";
    EXPECT_TRUE(game.server.Post("/useActivationCode", "no json").value().find(R"("code":6)") != std::string::npos);
}

TEST(GiftCodes, AreNewsToAPlayerWhoWasHereWhenTheMonthBegan)
{
    GameServer server(":memory:");
    int64_t now = (january + 17) * 86'400'000 - 5000;  // five seconds before February
    server.Now = [&now] { return now; };
    auto known = [&server] { return server.Post("/knownGiftCode", "").value(); };
    EXPECT_EQ(known(), "");
    EXPECT_EQ(known(), "") << "nobody has played yet, so the welcome is still news";
    GameServer::Session session;
    server.Answer(session, {NetAPIDef::eCTS_LOGIN_GUEST_REGISTER, 1, ""});
    for (int32_t beat = 0; beat < 2; beat++, now += 15'000) {
        server.Answer(session, {NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, 2 + 2 * beat, ""});
    }
    EXPECT_EQ(known(), "ICELANTERN");
    EXPECT_EQ(known(), "FIREWORKS");
    now += 365 * 86'400'000LL;
    EXPECT_NE(known(), "FIREWORKS") << "the news leave out a code that can be used again";
}

TEST(GiftCodes, ImplausibleRewardsAreIgnored)
{
    Guest game;
    game.Show("RedeemActivityUI");
    UIMgr::CurrentUI()->node->GetWithin<engine::InputField>()->SetText("X");
    engine::Http::UseScript([](const engine::HttpRequest&) {
        return engine::HttpAnswer{
            200,
            R"({"code":0,"list":[{"id":3,"count":-5},{"id":99999999,"count":1},{"id":50101,"count":2000000000},{"id":3,"count":2}]})"};
    });
    int32_t gems = PlayerData::CurrentGem();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Tap("RedeemActivityUI/redeemButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 2);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls);
}

TEST(GiftCodes, AGiftWhoseAnswerIsLostComesWithTheNextLoginOrTry)
{
    const engine::HttpAnswer losses[] = {{.error = "no way"}, {200, R"({"code":0,"list":[{"id":3,)"}};
    for (const engine::HttpAnswer& lost : losses) {
        SCOPED_TRACE(lost.bytes);
        Guest game;
        game.Show("RedeemActivityUI");
        UIMgr::CurrentUI()->node->GetWithin<engine::InputField>()->SetText("MERGE5");
        engine::Http::UseScript([&](const engine::HttpRequest& request) {
            game.server.Post("/useActivationCode", request.body);
            return lost;
        });
        game.Tap("RedeemActivityUI/redeemButton");
        game.Step(1);
        EXPECT_TRUE(NetMgr::NeedsReload());
        EXPECT_TRUE(NetMgr::IsLoggedIn())
            << "the player was logged out, though a new login needs the web server, which does not answer";
        engine::Http::UseScript([&](const engine::HttpRequest& request) {
            return engine::HttpAnswer{200, game.server.Post("/useActivationCode", request.body).value()};
        });
        game.Tap("RedeemActivityUI/redeemButton");
        EXPECT_FALSE(NetMgr::IsLoggedIn())
            << "the player is still logged in, though only a new login brings the present";
    }
}

TEST(GiftCodes, AGameThatWasLoadedMeanwhileHasTheGiftAlready)
{
    Guest game;
    game.Show("RedeemActivityUI");
    UIMgr::CurrentUI()->node->GetWithin<engine::InputField>()->SetText("HELLODRAGON");
    int32_t gems = PlayerData::CurrentGem();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        std::string answer = game.server.Post("/useActivationCode", request.body).value();
        LoadGameDataMgr::Event_LoadGameDataOver().Raise();
        return engine::HttpAnswer{200, answer};
    });
    game.Tap("RedeemActivityUI/redeemButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls);
    EXPECT_TRUE(NetMgr::NeedsReload());
}
