#include "game/ui/UIAnimation.h"

#include "engine/core/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Area.h"
#include "engine/scene/Template.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"
#include "tests/TestGame.h"

using enum UIAnimationEnum;

namespace {

class UIAnimationTest : public testing::Test {
protected:
    UIAnimationTest()
    {
        engine::Templates::Read("panel Stage\n  img behind 0 0 900 500\n  img frame 0 40 400 300\n", "test");
        frame = game.Show("Stage")->Find("frame");
    }
    engine::Node* Mask() { return frame->Parent()->Find("Mask"); }

    TestGame game;
    engine::Node* frame;
    int completed = 0;
};

TEST_F(UIAnimationTest, GrowsOverAMaskAndShrinksAway)
{
    std::vector<float> progress;
    PlayUIAnimation(frame, Appear).OnUIUpdate([&](float part) { progress.push_back(part); }).OnUIComplete([&] {
        completed++;
    });
    EXPECT_EQ(frame->Get<engine::Group>()->alpha, 0);
    EXPECT_TRUE(Mask()->IsActive()) << "the player can touch what lies behind before the animation begins";
    game.Step(1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(frame->Scale().x, 1);
    EXPECT_EQ(frame->Get<engine::Group>()->alpha, 1);
    EXPECT_EQ(frame->area->Anchored(), engine::Vec2());
    EXPECT_NEAR(Mask()->Get<engine::Image>()->GetColor().a, 0.86f, 1e-4f);
    EXPECT_EQ(Mask()->SiblingIndex() + 1, frame->SiblingIndex());
    EXPECT_GT(progress.size(), 3u);
    EXPECT_LT(progress.back(), 0.99f);

    PlayUIAnimation(frame, Hide).OnUIComplete([&] {
        completed++;
        EXPECT_TRUE(frame->IsActive());
    });
    game.Step(1);
    EXPECT_EQ(completed, 2);
    EXPECT_FALSE(frame->IsActive());
    EXPECT_FALSE(Mask()->IsActive());
    PlayUIAnimation(frame, Hide).OnUIComplete([&] { completed++; });  // it is hidden already
    game.Step(1);
    EXPECT_EQ(completed, 2);
}

TEST_F(UIAnimationTest, TheMaskIsHiddenAndShownTogetherWithItsPanel)
{
    PlayUIAnimation(frame, Appear);
    game.Step(1);
    frame->SetActive(false);
    EXPECT_FALSE(Mask()->IsActive());
    frame->SetActive(true);
    EXPECT_TRUE(Mask()->IsActive());

    PlayUIAnimation(frame, Hide);
    game.Step(1);
    frame->SetActive(true);
    EXPECT_FALSE(Mask()->IsActive());
}

TEST_F(UIAnimationTest, IsCompleteWhenAllAnimationsAreStopped)
{
    PlayUIAnimation(frame, Appear);
    game.Step(0.1);
    engine::Tweens::KillFinite();
    EXPECT_EQ(frame->Scale().x, 1);
    EXPECT_EQ(frame->Get<engine::Group>()->alpha, 1);
    PlayUIAnimation(frame, Hide);
    game.Step(0.1);
    engine::Tweens::KillFinite();
    EXPECT_FALSE(frame->IsActive());
    EXPECT_FALSE(Mask()->IsActive());
}

TEST_F(UIAnimationTest, AppliesSettingsThatAreChainedToTheCall)
{
    int presses = 0;
    PlayUIAnimation(frame, Appear).SetMaskEnable(false);
    game.Step(1);
    EXPECT_FALSE(Mask()->IsActive());
    PlayUIAnimation(frame, Appear).SetMaskEnable(true).SetMaskClickCallBack([&] { presses++; }).SetUIDelay(0.5f);
    game.Step(0.4);
    EXPECT_FALSE(Mask()->IsActive());
    game.Step(1);
    game.driver->Tap(engine::Vec2{20, 20});
    EXPECT_EQ(presses, 1);

    PlayUIAnimation(frame, Hide).SetScaleIntervalValue(1, 1);
    game.Step(0.15);
    EXPECT_EQ(frame->Scale().x, 1);
    game.Step(1);
    EXPECT_FALSE(frame->IsActive());
}

TEST_F(UIAnimationTest, ComesFromASideAndLeavesToIt)
{
    PlayUIAnimation(frame, Appear, UIAnimationDirEnum::Left).SetMaskEnable(false);
    game.Step(1 / 30.0);
    EXPECT_LT(frame->area->Anchored().x, -1000);
    game.Step(1);
    EXPECT_EQ(frame->area->Anchored(), engine::Vec2());
    PlayUIAnimation(frame, Hide, UIAnimationDirEnum::Up);
    game.Step(0.2);
    EXPECT_GT(frame->area->Anchored().y, 100);
}

TEST_F(UIAnimationTest, APanelThatItsCallbackOpensAgainStaysOpen)
{
    PlayUIAnimation(frame, Hide).OnUIComplete([&] { PlayUIAnimation(frame, Appear); });
    game.Step(1);
    EXPECT_TRUE(frame->IsActive());
    EXPECT_EQ(frame->Scale().x, 1);
}

TEST_F(UIAnimationTest, PlaysWhileTheGameStandsStill)
{
    engine::TimeScale::Hold(nullptr, 0);
    PlayUIAnimation(frame, Appear);
    game.Step(1);
    EXPECT_EQ(frame->Scale().x, 1);
    EXPECT_GT(Mask()->Get<engine::Image>()->GetColor().a, 0.8f) << "the screen behind the panel stays bright";
}

TEST_F(UIAnimationTest, WithZeroSecondsThePanelDisappearsAtOnce)
{
    PlayUIAnimation(frame, Appear);
    game.Step(1);
    PlayUIAnimation(frame, Hide, UIAnimationDirEnum::Center, 0).OnUIComplete([&] { completed++; });
    EXPECT_FALSE(frame->IsActive());
    EXPECT_FALSE(Mask()->IsActive());
    game.Step(1);
    EXPECT_EQ(completed, 0);
}

}  // namespace
