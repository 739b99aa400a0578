#include "game/purse/ComUtil.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "tests/game/map/SmallMap.h"

using ID = DirectModificationDataID;

namespace {

constexpr int32_t egg = 20101;

struct Granting : testing::Test {
    SmallMap game{{"..", ".."}};

    Granting()
    {
        PlayerData::SetGoldCeiling(1000);
        PlayerData::SetCurrentGold(99);
        PlayerData::SetCurrentGem(0);
    }
    static size_t BallsHere() { return MapMgr::GetBothMapObjectEntityByObjectType().size(); }
    int FloatingAtTheServer()
    {
        int count = -1;
        NetMgr::Send(NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, nullptr, [&](int32_t, const NetMgr::Message* reply, bool) {
            count = static_cast<const GameProto::Login_data*>(reply)->game_data().camp_data().floating_size();
        });
        game.Step(0.2);
        return count;
    }
};

TEST_F(Granting, AWrongNumberOfObjectsDoesNotTakeAllMemory)
{
    ComUtil::AddPlayerData({{egg, 2'000'000'000}});
    EXPECT_LE(TrophyBallMgr::BaseCampTrophyBallList().back().object_list.size(), 10'000u);
}

TEST_F(Granting, CurrenciesAreAddedAndObjectsFloatInOneBall)
{
    size_t before = TrophyBallMgr::BaseCampTrophyBallList().size();
    int atServer = FloatingAtTheServer();
    ComUtil::AddPlayerData({{ID::Gold, 100}, {egg, 2}, {ID::Gem, 5}}, {.isShown = true, .tellsServer = true});
    EXPECT_EQ(PlayerData::CurrentGold(), 199);
    EXPECT_EQ(PlayerData::CurrentGem(), 5);
    ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), before + 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().back().object_list.size(), 2u);
    EXPECT_EQ(FloatingAtTheServer(), atServer + 1);
    std::vector<int32_t> shown;
    for (const GetObjectItem* row : CommonObjectMgr::GetObjectCtrl()->itemList) {
        if (row->node->IsActiveInTree()) shown.push_back(row->Data().id);
    }
    EXPECT_EQ(shown, (std::vector<int32_t>{ID::Gold, egg, ID::Gem}));

    ComUtil::AddPlayerData({{ID::Gold, 1}}, {.tellsServer = true});
    EXPECT_EQ(FloatingAtTheServer(), atServer + 1);
}

TEST_F(Granting, TellsThePlayerWhenGoldHasNoRoom)
{
    ComUtil::AddPlayerData({{ID::Gold, 901}});
    EXPECT_FALSE(game.Visible("thirdLevelTip"));
    PlayerData::SetCurrentGold(1500);  // bought gold may exceed the ceiling
    ComUtil::AddPlayerData({{ID::Gold, 5}}, {.isShown = true, .isPaid = true});
    EXPECT_FALSE(game.Visible("thirdLevelTip"));
    ComUtil::AddPlayerData({{ID::Gold, 5}}, {.isShown = true});
    EXPECT_TRUE(game.Visible("thirdLevelTip"));
    game.Step(0.5);
    game.Picture("RewardsWithoutRoom");
}

TEST_F(Granting, ObjectsGivenElsewhereWaitOnTheIsland)
{
    size_t before = TrophyBallMgr::BaseCampTrophyBallList().size(), shown = BallsHere();
    GlobalVariable::SetGameState(GameState::PlunderMode);
    ComUtil::AddPlayerData({{egg, 1}}, {.tellsServer = true});
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), before + 1);
    EXPECT_EQ(BallsHere(), shown);
}

TEST_F(Granting, CostsAreComparedWithThePlayersCurrencies)
{
    struct Case {
        std::vector<CommonRewardData> costs;
        bool enough;
    };
    for (const Case& c : std::vector<Case>{{{}, false},
                                           {{{ID::Gold, 99}}, true},
                                           {{{ID::Gold, 100}}, false},
                                           {{{ID::Gold, 99}, {ID::Gem, 1}}, false},
                                           {{{ID::BigSceneActivityScore, 5}}, true},
                                           {{{egg, 5}}, true}}) {
        EXPECT_EQ(ComUtil::JugeDirectModificationListEnough(c.costs), c.enough)
            << testing::PrintToString(c.costs.size());
    }
    EXPECT_FALSE(ComUtil::JugeDirectModificationEnough(ID::BigSceneActivityScore, 0));
    EXPECT_FALSE(ComUtil::JugeDirectModificationEnough(ID::ActivityTicket, 0))
        << "a player has enough tickets although there is no festival";
}

TEST(ComUtil, IconsAreFoundByIdAndByName)
{
    TestGame game;
    for (auto [name, icon] : std::vector<std::pair<std::string, std::string>>{
             {"3", "icon_diamond"}, {"4", "4"}, {"20101", "20101"}, {"icon_ap", "icon_ap"}, {"4_02", "4_02"}}) {
        EXPECT_EQ(ComUtil::GetSprite(name)->name, icon);
    }
}

TEST(ComUtil, TellsHowLongAgoSomethingWas)
{
    TestGame game;
    auto* label = Scene::Root()->AddChild("label")->Add<Label>();
    constexpr int32_t minute = 60, hour = 3600, day = 86400;
    for (auto [ago, text] : std::vector<std::pair<int32_t, std::string>>{{-minute, "刚刚"},
                                                                         {59, "刚刚"},
                                                                         {30 * minute + 59, "30分钟前"},
                                                                         {31 * minute, "半小时前"},
                                                                         {hour, "1小时前"},
                                                                         {day, "1天前"},
                                                                         {30 * day, "30天前"},
                                                                         {45 * day, "一个多月前"}}) {
        ComUtil::ShowTimeText(label, TimerMgr::GetSeconds() - ago);
        EXPECT_EQ(label->Text(), text) << ago;
    }
}

}  // namespace
