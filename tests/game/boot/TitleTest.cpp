#include "engine/motion/Skeleton.h"
#include "game/account/panels/LoginUI.h"
#include "game/boot/SplashScreenAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(Title, ItsPartsDriftAroundTheirPlacesAndItsDragonsFlap)
{
    TestGame game;
    game.Show(UIDef::LoginUI);
    auto* splash = game.driver->Find("LoginUI/TitlePicture")->Get<SplashScreenAnimation>();
    ASSERT_EQ(splash->birds.size(), 2);
    game.Step(1);
    game.Picture("Title");
    for (engine::Skeleton* bird : splash->birds) EXPECT_TRUE(bird->Track(0));
    Vec2 first = splash->flyingObjects[0]->area->Anchored(), before = first;
    for (int second = 0; second < 10; second++) {
        game.Step(1.2);
        Vec2 now = splash->flyingObjects[0]->area->Anchored();
        EXPECT_NE(now, before);
        EXPECT_LT((now - first).Length(), 51);
        before = now;
    }

    Tweens::KillFinite();  // as a lost connection does
    UIMgr::HideUI(UIDef::LoginUI);
    game.Show(UIDef::LoginUI);
    game.Step(0.5);
    EXPECT_NE(splash->flyingObjects[0]->area->Anchored(), before);
}

TEST(Title, FadesAwayAndComesBackInFull)
{
    TestGame game;
    game.Show(UIDef::LoginUI);
    LoginUI::FadeAway();
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LoginUI));
    game.driver->Step(0.5, 2);  // one long frame, like the one in which the island appears
    game.Step(0.2);
    EXPECT_TRUE(game.Visible(UIDef::LoginUI));
    EXPECT_LT(Group::Over(*game.driver->Find("LoginUI")).alpha, 0.8f);

    game.Show(UIDef::LoginUI);
    game.Step(1);
    EXPECT_TRUE(game.Visible(UIDef::LoginUI));
    EXPECT_EQ(Group::Over(*game.driver->Find("LoginUI")).alpha, 1);
    LoginUI::FadeAway();
    game.Step(1);
    EXPECT_FALSE(game.Visible(UIDef::LoginUI));
}
