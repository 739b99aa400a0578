#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/features/vip-tasks/VIPModel.h"
#include "game/tables/PlayerRows.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t egg = 50101, star = 10101;

TEST(VIP, WhatTheServerOwesArrivesOnce)
{
    SmallMap game({"~~~", "~..", "~~~"});
    GameProto::Login_data reply;
    for (auto [id, count] : {std::pair(egg, 1), std::pair(star, 3)}) {
        GameProto::Common_item& item = *reply.mutable_vip_data()->mutable_reward_data()->add_list();
        item.set_id(uint32_t(id));
        item.set_count(uint32_t(count));
    }
    VIPModel::RegistrationEvent();
    game.server.Reply(reply);
    VIPModel::InitDataFromServer();
    game.Step(1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(star), 1);
    EXPECT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u) << "the rest floats together";
    game.Build();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 0) << "the island of before, without another gift";
}

TEST(VIP, PrivilegesAreToldAgainstNone)
{
    TestGame game;
    game.Row<VIPData>(0) = {.id = 0, .apLimit = 30, .storeField = 4, .apRecoverTime = 3600};
    game.Row<VIPData>(1) = {.id = 1, .resourcesLimit = 500};
    game.Row<VIPData>(2) = {.id = 2,
                            .storeField = 5,
                            .apRecoverTime = 3000,
                            .sleepTimeReduceRate = 0.28f,
                            .resourcesLimit = 1000,
                            .eggsReward = {egg, 2},
                            .reward = {star}};
    game.Row<VIPData>(3) = {.id = 3};
    auto told = VIPModel::VIPPrivilegeDesList(2);
    std::vector<std::string> expected = {"VIP商店多1件商品", "行动力恢复得快16%", "龙睡得少28%", "金币上限多1500",
                                         "石料上限多1500"};
    ASSERT_EQ(told.size(), expected.size());
    for (size_t i = 0; i < told.size(); i++) {
        EXPECT_EQ(told[i], engine::Format("<color=#914444FF>{0}.</color>{1}", i + 1, expected[i]));
    }
    EXPECT_EQ(VIPModel::VIPPrivilegeDesList(3).size(), 3u);
    auto gifts = VIPModel::VIPPrivilegeGiftList(2);
    ASSERT_EQ(gifts.size(), 1u);
    EXPECT_EQ(gifts[0].mount, 2);
}

}  // namespace
