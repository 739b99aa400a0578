#include <game_data.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/alliance/LeagueShopModel.h"
#include "game/map/loot/FreeDrops.h"
#include "game/net/NetAPI.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

constexpr int32_t ticket = 8, material = 9, chip = 10, allianceCoin = 13, tree = 20201;

struct Backpack : testing::Test {
    SmallMap game{{"t."}, {{'t', tree}}};

    Backpack()
    {
        game.Row<NonObjectData>(material) = {
            .id = material, .maxDailyFreeOutput = 3, .way = 17, .chance = 300, .num = {1, 2}};
        game.Row<NonObjectData>(ticket).way = game.Row<NonObjectData>(chip).way = 0;
        Load();
    }
    static void ReachLevel(uint32_t level)
    {
        GameProto::Essential_data essential;
        essential.set_level(level);
        PlayerData::InitializeServerData(0, 0, {}, essential, {}, 0);
    }
    void Load()
    {
        BackpackModel::LoadGameDataFromServer();
        game.Step(0.2);
    }
};

TEST_F(Backpack, TheServerCountsTheDailyLimitOfFreeDrops)
{
    BackpackModel::BackPackArticleAdd(material, 2, {}, tree);
    BackpackModel::BackPackAddNoCheck(material, 10, {}, tree);
    game.Step(0.2);
    Load();
    EXPECT_EQ(BackpackModel::GetCount(material), 12);
    for (int i = 0; i < 2; i++) BackpackModel::BackPackArticleAdd(material, 5, {}, tree);
    EXPECT_EQ(BackpackModel::GetCount(material), 13)
        << "the player did not get exactly the one item that the daily limit still allowed";
}

TEST_F(Backpack, FindsAndPaidGoldCountThoughHandlersFail)
{
    ExpectException("on purpose");
    auto fail = [](auto&&...) { throw std::runtime_error("on purpose"); };
    BackpackModel::Event_OneBackpackItemChanged().Add(fail);
    BackpackModel::Event_BuyBackPackArticle().Add(fail);
    PlayerModel::Event_CurrencyChange().Add(fail);
    BackpackModel::BackPackAddNoCheck(material, 10, {}, tree);
    game.Step(0.2);
    Load();
    EXPECT_EQ(BackpackModel::GetCount(material), 10) << "the server does not know of the finds";
    const int32_t gold = PlayerData::CurrentGold();
    Currency::GiveBeyondCeiling(DirectModificationDataID::Gold, 5);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 5);
}

TEST_F(Backpack, TakesNewFindsAfterMidnight)
{
    constexpr int64_t day = 86400'000;
    const int64_t midnight = (game.server.Now() / day + 1) * day;
    game.server.SetClock(midnight - 1000);
    NetAPI::RequestTimeStamp([] {});
    game.Step(0.1);
    CheckActivityModel::Requset_CheckActivityData();
    BackpackModel::BackPackArticleAdd(material, 3, {}, tree);
    game.Step(0.1);
    game.server.SetClock(midnight);
    game.Step(27);
    BackpackModel::BackPackArticleAdd(material, 3, {}, tree);
    EXPECT_EQ(BackpackModel::GetCount(material), 6);
}

TEST_F(Backpack, SpendingIsKeptWhileTheServersAnswerIsDue)
{
    BackpackModel::BackPackAddNoCheck(allianceCoin, 1000, {}, tree);
    LeagueShopModel::RefreshShopData();  // the first refresh is free
    game.Step(0.2);
    BackpackModel::LoadGameDataFromServer();  // as when an alliance has just accepted the player
    ASSERT_TRUE(LeagueShopModel::RefreshShopData());
    game.Step(0.5);
    EXPECT_EQ(BackpackModel::GetCount(allianceCoin), 1000 - LeagueShopModel::CostCount());
}

TEST_F(Backpack, ItemsThatThePlayerNeverHadCannotBeSpent)
{
    BackpackModel::ChangeCount(allianceCoin, -1);
    EXPECT_EQ(BackpackModel::GetCount(allianceCoin), 0);
    EXPECT_TRUE(TestLog::Contains("背包字典中不存在此ID:13"));
}

TEST_F(Backpack, HarvestsOnTheIslandMayDropItemsFromLevelSevenOn)
{
    auto finds = [this](NonObjectType action = NonObjectType::Collect) {
        int32_t before = BackpackModel::GetCount(material);
        FreeDrops::ExtraChanceOutputLogic(*game.At(0, 0), action);
        return BackpackModel::GetCount(material) > before;
    };
    int32_t& chance = game.Row<NonObjectData>(material).chance;
    chance = 9999;
    ReachLevel(6);
    EXPECT_FALSE(finds());
    ReachLevel(7);
    EXPECT_TRUE(finds());
    EXPECT_FALSE(finds(NonObjectType::Merge));
    GlobalVariable::SetGameState(GameState::LevelModel);
    EXPECT_FALSE(finds());

    GlobalVariable::SetGameState(GameState::MainSceneMode);
    chance = 300;
    engine::Random::Shared().Queue({301, 1, 300, 1});
    EXPECT_FALSE(finds());
    EXPECT_TRUE(finds());
}

}  // namespace
