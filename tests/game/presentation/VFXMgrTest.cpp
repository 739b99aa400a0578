#include "game/presentation/VFXMgr.h"

#include "engine/scene/Drawing.h"
#include "engine/scene/Scene.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

constexpr int32_t flower = 10101;
constexpr std::string_view layer = "MapEffect";

struct Effects : testing::Test {
    SmallMap game{{"....", "....", ".a..", "#..."}, {{'a', flower}}};
    MapObject& thing = *game.At(1, 1);
    Node* home = Scene::Root()->AddChild("home");

    static inline Node* vipShow = nullptr;

    // How many effects of a name the player sees. Their pool's node has that name too, but no picture.
    static int Shown(std::string_view name)
    {
        int count = 0;
        Scene::Root()->Walk(Node::Hidden::Skip, [&](const Node& node) {
            const Node* part = node.Name() == name && !node.Children().empty() ? node.Children()[0] : nullptr;
            count += part && part->Get<Drawing>();
            return false;
        });
        return count;
    }
};

TEST_F(Effects, EachIsShownAndEndsByItself)
{
    MapGrid& cell = game.Cell(2, 2);
    const std::pair<const char*, std::function<void()>> all[] = {
        {"Synthesis", [] { VFXMgr::PlaySynthesisVFX(Point(1, 1)); }},
        {"DeadLandCured", [&] { VFXMgr::PlayDeadLandCuredVFX(cell); }},
        {"PurificationPowerWorking", [&] { VFXMgr::PlayPurificationPowerWorkingVFX(cell); }},
        {"PurificationPowerToScore", [] { VFXMgr::PlayPurificationPowerToScoreVFX({}); }},
        {"PurifierActivated", [] { VFXMgr::PlayPurifierActivatedVFX({}); }},
        {"DoubleClick1_1", [&] { VFXMgr::PlayDoubleClickVFX(thing); }},
        {"Batterball", [] { VFXMgr::PlayBatterballVFX({}, layer); }},
        {"ChestOpen", [] { VFXMgr::PlayMapChestOpenVFX({}); }},
        {"Lightcolumn-1", [&] { VFXMgr::PlayTrophyBall(home); }},
        {"Lightcolumn", [] { VFXMgr::PlayLightColumnVFX(Vec3()); }},
        {"Wave", [] { VFXMgr::PlayWaveVFX({}); }},
        {"GetResource", [] { VFXMgr::PlayGetResourceVFX({}, "UIEffect"); }},
        {"GetObject", [] { VFXMgr::PlayGetObject({}); }},
        {"Illustration-1", [] { VFXMgr::PlayHandbookItemUnlockingVFX({}); }},
        {"DonationUpgrade", [] { VFXMgr::PlayDonationUpgradeVFX({}); }},
        {"VFX_Donate", [&] { VFXMgr::PlayDonateVFX(home); }},
        {"SuccessfulDonation", [&] { VFXMgr::PlaySuccessfulDonationVFX(home); }},
        {"ActivityCheck", [] { VFXMgr::PlayActivityCheckVFX({}); }},
        {"PassChapter", [] { VFXMgr::PlayPassChapterVFX({}); }},
        {"ShowLimtedPackage", [&] { VFXMgr::PlayShowLimtedPackageVFX(home); }},
        {"LotteryProgress", [] { VFXMgr::PlayLotteryProgressVFX({}); }},
        {"GloryReward", [] { VFXMgr::GetGloryRewardVFX({}); }},
        {"SwordSpark", [] { VFXMgr::PlaySwordSpark({}, layer, 3); }},
    };
    for (const auto& [name, play] : all) {
        play();
        EXPECT_EQ(Shown(name), 1) << name;
    }
    game.Step(10.1);
    for (const auto& [name, play] : all) EXPECT_EQ(Shown(name), 0) << name;
    for (const LogLine& line : TestLog::Lines()) EXPECT_LT(line.level, LogLevel::Warning) << line.text;
}

TEST_F(Effects, LastingOnesStayUntilTheyAreRemoved)
{
    MapGrid& locked = game.Cell(0, 0);
    const std::tuple<const char*, std::function<void()>, std::function<void()>> all[] = {
        {"Trailing", [&] { VFXMgr::PlayTrailVFX(home, layer); }, [&] { VFXMgr::RemoveTrailVFX(home); }},
        {"Collecting", [&] { VFXMgr::PlayCollectingVFX(thing); }, [&] { VFXMgr::RemoveCollectingVFX(thing); }},
        {"Pollution", [&] { VFXMgr::PlayPollutionVFX(thing); }, [&] { VFXMgr::RemovePollutionVFX(thing); }},
        {"BuildingSmoke", [&] { VFXMgr::PlayBuildingSmoke(thing); }, [&] { VFXMgr::RemoveBuildingSmoke(thing); }},
        {"MonsterSleeping", [&] { VFXMgr::PlayMonsterSleepingVFX(thing, home); },
         [&] { VFXMgr::RemoveMonsterSleepingVFX(thing); }},
        {"ChestUnlocked", [&] { VFXMgr::PlayMapChestUnlockedVFX(thing); },
         [&] { VFXMgr::RemoveMapChestUnlockedVFX(thing); }},
        {"Refilled", [&] { VFXMgr::PlayRefilledVFX(thing); }, [&] { VFXMgr::RemoveRefilledVFX(thing); }},
        {"WeeklyCard_2", [&] { VFXMgr::PlayWeeklyCard2(thing); }, [&] { VFXMgr::RemoveWeeklyCard2(thing); }},
        {"SealLockForest", [&] { VFXMgr::PlaySealLockForestVFX(locked, 2); },
         [&] { VFXMgr::RemoveSealLockForestVFX(locked.point); }},
        {"SealLockSmoke", [&] { VFXMgr::PlaySealLockSmokeVFX(locked.point, {}); },
         [&] { VFXMgr::RemoveSealLockSmokeVFX(locked.point); }},
        {"Fighting", [&] { VFXMgr::PlayPlunderFightingVFX(locked); }, [] { VFXMgr::RemovePlunderFightingVFX(); }},
        {"ShowObject", [] { VFXMgr::PlayShowObject({}, 5); }, [] { VFXMgr::RemoveShowObject(); }},
        {"ShowLottery1", [] { VFXMgr::PlayShowObjectLottery1({}, 5); }, [] { VFXMgr::RemoveShowObject(); }},
        {"ShowLottery2", [] { VFXMgr::PlayShowObjectLottery2({}, 5); }, [] { VFXMgr::RemoveShowObject(); }},
        {"VIP-Show-4", [] { vipShow = VFXMgr::GetOnePatical(7, 5); }, [] { VFXMgr::RemoveShowObject(vipShow); }},
        {"Reef", [] { VFXMgr::PlayReefVFX({}); }, [] { VFXMgr::RemoveAllReef(); }},
        {"Fish", [] { VFXMgr::PlayFishVFX({}); }, [] { VFXMgr::RemoveAllFish(); }},
    };
    for (const auto& [name, play, remove] : all) {
        play();
        game.Step(5);
        EXPECT_EQ(Shown(name), 1) << name;
        remove();
        EXPECT_EQ(Shown(name), 0) << name;
    }
}

TEST_F(Effects, TheColumnOverAChestIsHiddenWithItAndFadesWhenRemoved)
{
    VFXMgr::PlayLightColumnVFX(thing);
    thing.node->SetActive(false);
    VFXMgr::PlayLightColumnVFX(thing);
    EXPECT_EQ(Shown("Daily_Chest_LightColumn"), 0);
    thing.node->SetActive(true);
    VFXMgr::PlayLightColumnVFX(thing);
    EXPECT_EQ(Shown("Daily_Chest_LightColumn"), 1);
    VFXMgr::RemoveLightColumnVFX(thing);
    game.Step(1);
    EXPECT_EQ(Shown("Daily_Chest_LightColumn"), 1);
    game.Step(1.1);
    EXPECT_EQ(Shown("Daily_Chest_LightColumn"), 0);
}

TEST_F(Effects, FrequentOnesAreLimited)
{
    for (int i = 0; i < 5; i++) VFXMgr::PlayPurificationPowerToScoreVFX({});
    EXPECT_EQ(Shown("PurificationPowerToScore"), 3);
    game.Step(1);
    VFXMgr::PlayPurificationPowerToScoreVFX({});
    EXPECT_EQ(Shown("PurificationPowerToScore"), 1);
}

TEST_F(Effects, ATimerOfAnEarlierUseDoesNotEndTheNext)
{
    VFXMgr::PlayMapChestOpenVFX({});  // lasts 0.9 seconds
    game.Step(0.6);
    VFXMgr::Clear();
    VFXMgr::PlayMapChestOpenVFX({});
    game.Step(0.6);
    EXPECT_EQ(Shown("ChestOpen"), 1);
}

TEST_F(Effects, AnObjectHasOnlyOneLastingEffect)
{
    VFXMgr::PlayBuildingSmoke(thing);
    VFXMgr::PlayPollutionVFX(thing);
    EXPECT_EQ(Shown("Pollution"), 0);
    VFXMgr::RemovePollutionVFX(thing);
    VFXMgr::RemoveBuildingSmoke(thing);
    EXPECT_EQ(Shown("BuildingSmoke"), 1) << "the object still remembered its smoke after the other effect was removed";
}

TEST_F(Effects, NoneReturnsWithAnObjectFromItsPool)
{
    VFXMgr::PlayBuildingSmoke(thing);
    VFXMgr::PlayTrailVFX(thing.node, layer);
    MapMgr::RemoveMapObjectEntity(thing);
    MapMgr::AddMapObjectOnGrid({2, 2}, flower);
    EXPECT_EQ(Shown("BuildingSmoke"), 0);
    EXPECT_EQ(Shown("Trailing"), 0);
    VFXMgr::PlayTrailVFX(home, layer);
    EXPECT_EQ(Shown("Trailing"), 1);
}

}  // namespace
