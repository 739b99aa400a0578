#include "game/presentation/SkyEffect.h"

#include "game/map/input/CameraGestureMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

std::vector<Node*> Clouds() { return Scene::Find<SkyEffect>()->node->Children(); }

size_t CloudsOver(int32_t width, int32_t height)
{
    SmallMap game(std::vector<std::string>(size_t(height), std::string(size_t(width), '.')));
    return size_t(std::ranges::count_if(Clouds(), [](const Node* cloud) { return cloud->IsActive(); }));
}

}  // namespace

TEST(Sky, LargerMapsHaveMoreClouds)
{
    EXPECT_EQ(CloudsOver(20, 20), 46u);
    EXPECT_EQ(CloudsOver(35, 34), 78u);
}

TEST(Sky, CloudsDriftAndFollowTheCameraMoreSlowly)
{
    SmallMap game({"......"});
    game.Step(2);
    const Node& near = *Clouds().front();
    const Node& far = *Clouds().back();
    Clouds().front()->SetPosition({1, 1});
    Clouds().back()->SetPosition({1, 1});
    game.Step(0.1);
    EXPECT_NEAR(near.Position().x, 1.09f, 0.001);
    EXPECT_NEAR(far.Position().y, 1.03f, 0.001);

    uint32_t still = engine::TimeScale::Hold(CameraGestureMgr::Instance(), 0);
    game.Step(0.1);
    CameraGestureMgr::Event_CameraMoved().Raise({10, 0});
    EXPECT_NEAR(near.Position().x, 6.09f, 0.001);
    EXPECT_NEAR(far.Position().x, 9.03f, 0.001);
    engine::TimeScale::Release(still);

    Rect view = CameraGestureMgr::Instance()->ViewRange();
    Clouds().front()->SetPosition({view.x, view.Max().y + 1});
    game.Step(1 / 30.0);
    EXPECT_TRUE(near.Position().x < view.x || near.Position().y < view.y)
        << "the cloud did not come in again from outside the view";
}
