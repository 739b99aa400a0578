#include "engine/scene/Camera.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Node.h"
#include "game/boot/FullSave.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t balloon = 74001;

// An island on which two balloons come after ten seconds of calm.
struct Wind : SmallMap {
    Wind() : SmallMap({"...", "...", "..."})
    {
        auto& level = Row<LevelData>(0);
        level.windItems = {{}, ObjectInfo{1, balloon}};
        level.windOutputSpeed = {4, 4};
        level.windOutputInterval = {1, 1};
        level.windOutputCount = {2, 1};  // always two, as RandomRange adds one to the second number
        level.windInterval = {10, 10};
        LeafMgr::InitDataFromCache();
        Build();
    }
    static std::vector<MapObject*> Flying()
    {
        const auto* all = MapMgr::NoSaveEntityMapObjectDic().Find(balloon);
        return all ? MapMgr::ObjectList(*all) : std::vector<MapObject*>();
    }
};

}  // namespace

TEST(Wind, CarriesGiftsAcrossTheMapUntilThePlayerTapsThem)
{
    Wind game;
    game.Step(9);
    EXPECT_TRUE(Wind::Flying().empty());
    game.Step(3.5);
    ASSERT_EQ(Wind::Flying().size(), 2u);

    game.Picture("Wind");
    PlayerModel::ChangePlayerData(PlayerDataType::GoldCeiling, 100);
    MapObject& caught = *Wind::Flying()[0];
    float place = caught.node->Position().x;
    game.Step(0.5);
    EXPECT_NEAR(caught.node->Position().x, place + 2, 0.2f);
    caught.SetDraged(true);
    place = caught.node->Position().x;
    game.Step(0.5);
    EXPECT_EQ(caught.node->Position().x, place) << "the balloon flew on while it was held";
    caught.SetDraged(false);
    caught.EntityNode()->SetAngles({0, 0, 70});
    const engine::Drawing& leaning = *caught.Picture();
    engine::Vec3 middle = leaning.node->ToWorld(leaning.LocalBounds().Middle());
    EXPECT_NEAR(middle.x, caught.node->Find("Shadow")->WorldPosition().x, 0.1f);
    game.driver->Tap(CameraGestureMgr::Instance()->gameCamera->WorldToScreen(middle));
    EXPECT_GE(PlayerData::CurrentGold(), 20);
    EXPECT_EQ(Wind::Flying().size(), 1u);

    float way = CameraGestureMgr::Instance()->ViewRange().width;
    game.Step(std::min(way / 4, 8.f));
    EXPECT_TRUE(Wind::Flying().empty()) << "the other balloon did not disappear at the far edge";
}

TEST(Wind, GoesOnAfterAShortBreakOfTheConnection)
{
    Wind game;
    game.Step(11.5);
    EXPECT_EQ(Wind::Flying().size(), 1u);
    LoadGameDataMgr::RefreshAfterReconnect();
    game.Step(1);
    EXPECT_EQ(Wind::Flying().size(), 2u);
}

TEST(Wind, ContinuesItsCountdownAtTheNextStart)
{
    Wind game;
    game.Step(6);
    LocalCache::Init(7);
    FullSave::SaveAllData();
    LeafMgr::InitDataFromCache();
    game.Build();
    game.Step(6.5);
    EXPECT_EQ(Wind::Flying().size(), 2u);
}
