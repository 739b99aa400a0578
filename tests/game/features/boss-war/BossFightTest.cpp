#include <network.pb.h>

#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Drawing.h"
#include "engine/ui/Pointer.h"
#include "game/core/SharedTexts.h"
#include "game/features/boss-war/LeagueBossWarMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/boss-war/LeagueWarSettlement.h"
#include "game/features/squads/HurtInformationModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/FightingTip.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

using enum LeagueWarProgressState;

namespace {

constexpr int32_t turtle = 73801, dragons[] = {50110, 50210, 50310, 50410, 50610};

// A small island and a fight of five dragons against the first boss. Attack begins it; life is what the boss has left.
struct BossFight : SmallMap {
    BossFight() : SmallMap({"......", "......", "......"})
    {
        auto& boss = Row<BossAttributesData>(1);
        boss.bulletDamage = 10;
        for (int32_t id : dragons) {
            auto& row = Row<MonsterAttributesData>(id);
            row.bloodVolume = 1000;
            row.bulletDamage = 40;
        }
        for (size_t i = 0; i < lineUp.size(); i++) {
            lineUp[i] = std::make_shared<PlunderLineUpData>();
            lineUp[i]->objectdata = TableDataMgr::GetSingleMapObjectData(dragons[i]);
        }
        LeagueWarModel::Event_LeagueWarOver().Add([this](int32_t boss, BattleType) { ends.push_back(boss); });
    }
    void Attack(uint64_t life)
    {
        GameProto::Boss_level_data level;
        level.set_level(1);
        level.set_total_hd(2000);
        level.set_cur_hd(life);
        LeagueWarModel::SetBossLevelData(level, 30);
        LeagueWarModel::StartLeagueBossWar(lineUp);
    }
    static int64_t Hurt()
    {
        int64_t all = 0;
        for (const auto& dragon : HurtInformationModel::SelfList()) all += dragon.hurtValue;
        return all;
    }
    LineUp lineUp;
    std::vector<int32_t> ends;
};

}  // namespace

TEST(BossFight, ShowsAllFightersInWindowsOfEveryShape)
{
    for (engine::Vec2 window : {engine::Vec2{2560, 1080}, {1334, 750}, {800, 1200}}) {
        SCOPED_TRACE(window.x);
        BossFight game;
        engine::Device::Get().screen = window;
        for (const char* part : {"WorldWar/warCamera", "WorldWar/bossUIBG"}) game.driver->Find(part)->SetActive(true);
        game.Step(0.1);
        const engine::Rect seen = game.driver->Find("WorldWar/warCamera")->Get<engine::Camera>()->Visible();
        const engine::Rect sky = engine::WorldBounds(*game.driver->Find("bossUIBG/sky"));
        EXPECT_GE(sky.width, seen.width * 0.999f);
        EXPECT_GE(sky.height, seen.height * 0.999f);
        EXPECT_GE(engine::WorldBounds(*game.driver->Find("bossUIBG/ground")).width, seen.width * 0.999f);
        for (const char* last : {"WorldWar/playerPostionList_4", "WorldWar/enemyPostionList_4"}) {
            EXPECT_TRUE(seen.Contains(game.driver->Find(last)->WorldPosition().XY())) << last;
        }
    }
}

TEST(BossFight, ShowsHitsAboveTheBossWhereverTheIslandsCameraIs)
{
    BossFight game;
    game.Step(1);
    CameraGestureMgr::Instance()->Init(4, {-30, -30, 60, 60});
    CameraGestureMgr::Instance()->MoveCameraInstant({-8, 0});
    game.Attack(1000);
    auto hits = [] { return CommonObjectMgr::FightingTipPool().GetOutPoolList(); };
    ASSERT_TRUE(game.Until([&] { return !hits().empty(); }));
    const MapObject& boss = *LeagueBossWarMgr::Fight().SquadOf(FightingCamp::EnemyCamp)[0].fighter;
    EXPECT_FLOAT_EQ(hits()[0]->node->WorldPosition().x, boss.TipPosition().x);
}

TEST(BossFight, IsWonAwayFromTheIslandAndSettledOnce)
{
    BossFight game;
    size_t things = MapMgr::EntityMapObjectDic().Size(), balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Attack(1000);
    EXPECT_EQ(LeagueWarModel::State(), Wait);
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == Start; }));
    EXPECT_EQ(LeagueWarModel::BOSSProgressString(), "1K/2K");
    EXPECT_TRUE(MapMgr::ActiveMonsterList().empty());
    EXPECT_EQ(MapMgr::EntityMapObjectDic().Size(), things);

    ASSERT_TRUE(game.Until([&] { return !game.ends.empty(); }));
    EXPECT_GT(LeagueWarModel::ProgressTimer(), 0);
    EXPECT_EQ(LeagueWarModel::BossRemainLife(), 0);
    EXPECT_GE(BossFight::Hurt(), 1000);
    game.Step(3);
    EXPECT_EQ(game.ends, std::vector{turtle});
    EXPECT_EQ(LeagueWarModel::State(), Null);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    EXPECT_EQ(LeagueWarReport::RewardDataList().size(), 4u);

    game.Show("LeagueWarSettlement")->Get<LeagueWarSettlement>()->Init(turtle);
    game.Step(4);
    EXPECT_EQ(game.Text("LeagueWarSettlement/resultSelfText"), SharedTexts::IntToString(float(BossFight::Hurt())));
    game.Picture("LeagueWarSettlement");
}

TEST(BossFight, EndsAtTheLatestAfterAMinuteOfItsOwnTime)
{
    BossFight game;
    LeagueWarModel::SetAddSpeedIndex(2);
    game.Row<BossAttributesData>(1).bulletDamage = 0;
    game.Attack(1'000'000);
    ASSERT_TRUE(game.Until([] { return LeagueWarModel::State() == Start; }));
    game.Step(29);
    EXPECT_EQ(LeagueWarModel::State(), Start);
    game.Step(2);
    EXPECT_EQ(LeagueWarModel::State(), Null);
    EXPECT_EQ(game.ends, std::vector{turtle});
    EXPECT_EQ(engine::TimeScale::Now(), 1);
}

TEST(BossFight, IsAlsoSettledWhenThePlayerLeavesIt)
{
    BossFight game;
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Attack(1000);  // no dragon has entered the fight yet
    LeagueWarModel::AbnormalDisconnectionInit();
    LeagueWarModel::AbnormalDisconnectionInit();
    game.Step(3);
    EXPECT_TRUE(game.ends.empty()) << "the end was announced to a player who had left";
    EXPECT_EQ(BossFight::Hurt(), 0);
    EXPECT_EQ(HurtInformationModel::SelfList().size(), 5u);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
}

TEST(BossFight, KeepsTouchesFromTheIslandBehindIt)
{
    SmallMap game({"..."});
    for (const char* panel : {"LeagueBossUI", "PlunderBattleUI"}) {
        const engine::Node* war = game.Show(panel);
        auto hits = engine::Pointers::Hits({300, 400});
        ASSERT_FALSE(hits.empty()) << panel;
        EXPECT_TRUE(hits[0]->node->IsWithin(war)) << panel;
    }
    game.Tap("PlunderBattleUI/helpButton");
    game.Tap("PlunderAttributeInterUI/closeButton");  // the button must not be covered
    game.Tap("PlunderBattleUI/helpButton");
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_EQ(UIMgr::CurrentUI()->Name(), "PlunderBattleUI");
}
