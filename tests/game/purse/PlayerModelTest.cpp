#include "game/purse/PlayerModel.h"

#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/purse/Currency.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using enum PlayerDataType;

TEST(PlayerModel, ChangesStayWithinTheirLimits)
{
    struct Case {
        PlayerDataType type;
        int32_t before, count, after;
        std::string error;
    };
    const std::vector<Case> cases{
        {CurrentGold, 9000, 500, 9500, ""},
        {CurrentGold, 9800, 500, 10000, "改变玩家当前金币数量超出上限请检查！"},
        {CurrentGold, 12000, 500, 12000, "改变玩家当前金币数量超出上限请检查！"},
        {CurrentGold, 200, -300, 200, "减少当前金币数量结果小于0，请检查!"},
        {CurrentStone, 9800, 500, 10000, "改变玩家当前石砖数量超出上限请检查！"},
        {CurrentStone, 200, -300, -100, "减少当前石砖数量结果小于0，请检查!"},
        {CurrentGem, INT32_MAX - 1, 500, INT32_MAX, ""},
        {CurrentGem, 10, -11, -1, "减少宝石数量结果小于0，请检查!"},
        {TrophyMount, 20, -30, 0, ""},
        {CurrentPhysicalStrength, 3, -4, 3, "减少当前体力数量，结果小于0，请检查"},
        {TaskStar, 5, 3, 8, ""},
        {TaskStar, 5, -3, 5, ""},
    };
    for (const Case& c : cases) {
        TestGame game;
        PlayerData::SetGoldCeiling(10000);
        PlayerData::SetStoneCeiling(10000);
        const std::map<PlayerDataType, std::pair<void (*)(int32_t), int32_t (*)()>> fields{
            {CurrentGold, {PlayerData::SetCurrentGold, PlayerData::CurrentGold}},
            {CurrentStone, {PlayerData::SetCurrentStone, PlayerData::CurrentStone}},
            {CurrentGem, {PlayerData::SetCurrentGem, PlayerData::CurrentGem}},
            {TrophyMount, {PlayerData::SetTrophyCount, PlayerData::TrophyCount}},
            {CurrentPhysicalStrength, {PlayerData::SetCurrentAP, PlayerData::CurrentAP}},
            {TaskStar, {PlayerData::SetTaskStar, PlayerData::TaskStar}},
        };
        auto [set, get] = fields.at(c.type);
        set(c.before);
        size_t linesBefore = TestLog::Lines().size();
        PlayerModel::ChangePlayerData(c.type, c.count);
        EXPECT_EQ(get(), c.after) << int(c.type) << " changed by " << c.count;
        std::string errors;
        for (size_t i = linesBefore; i < TestLog::Lines().size(); i++) {
            if (TestLog::Lines()[i].level == engine::LogLevel::Error) errors += TestLog::Lines()[i].text;
        }
        EXPECT_TRUE(errors.ends_with(c.error) && errors.empty() == c.error.empty()) << errors;
    }
}

TEST(PlayerModel, RaisesEventsForRequestedAndForRealChanges)
{
    TestGame game;
    PlayerData::SetGoldCeiling(10000);
    PlayerData::SetCurrentGold(9800);
    std::vector<int32_t> wanted, real;
    PlayerModel::Event_CurrencyChange().Add([&](PlayerDataType, int32_t count) { wanted.push_back(count); });
    PlayerData::Event_GoldChange().Add([&](int32_t change) { real.push_back(change); });
    for (int32_t count : {500, 0, -20000, -100}) PlayerModel::ChangePlayerData(CurrentGold, count);
    Currency::GiveBeyondCeiling(int32_t(CurrentGold), 700);
    EXPECT_EQ(wanted, (std::vector<int32_t>{500, 0, -20000, -100, 700}));
    EXPECT_EQ(real, (std::vector<int32_t>{200, -100, 700}));
}

TEST(PlayerModel, OnlyTheFirstPaidNameIsFree)
{
    TestGame game;
    PlayerModel::LoadGameDataFromServer(0, 0, {}, {}, {}, 0);
    const int32_t price = PlayerModel::ModifyNameExpand();
    ASSERT_GT(price, 0);
    PlayerData::SetCurrentGem(3 * price);
    const std::vector<std::tuple<std::string, int32_t, int32_t>> cases{{"Ann", 0, 3 * price},
                                                                       {"Bea", 1, 3 * price},
                                                                       {"Cleo", 1, 2 * price},
                                                                       {"Cleo", 1, 2 * price},
                                                                       {"Dora", 0, 2 * price}};
    for (const auto& [name, changeCount, gems] : cases) {
        PlayerModel::ModifyName(name, changeCount);
        EXPECT_EQ(PlayerData::UserName(), name);
        EXPECT_EQ(PlayerData::CurrentGem(), gems) << name;
    }
}
