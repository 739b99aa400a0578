#include "game/presentation/ImageExpansion.h"

#include "engine/scene/Area.h"
#include "tests/TestGame.h"

namespace {

struct Star : testing::Test {
    TestGame game;
    Image* image = Templates::Make("TipFly", Scene::Root())->GetWithin<Image>();
    int over = 0;

    FrameAnimation::SpriteList Sprites(int count)
    {
        FrameAnimation::SpriteList all;
        for (int i = 0; i < count; i++) {
            Sprite sprite = *::Sprites::Get("glow");
            sprite.region.width = float(10 + i);
            all.push_back(std::make_shared<Sprite>(sprite));
        }
        return all;
    }
    int Shown() const { return int(image->sprite->region.width) - 10; }
};

TEST_F(Star, ShowsItsSpritesInOrderAndKeepsTheLast)
{
    ImageExpansion::PlayImageFrameAnimationKeepSize(image, Sprites(4), 12, [this] { over++; });
    Vec2 size = image->node->area->Size();
    game.Step(0.1);
    EXPECT_EQ(Shown(), 0) << "the second sprite came before a tenth of a second was over";
    game.Step(0.05);
    EXPECT_EQ(Shown(), 1);
    EXPECT_EQ(image->node->area->Size(), size);
    game.Step(0.5);
    EXPECT_EQ(Shown(), 3);
    EXPECT_EQ(over, 1);
}

TEST_F(Star, ANewListReplacesTheOneThatIsPlayed)
{
    ImageExpansion::PlayImageFrameAnimationKeepSize(image, Sprites(4), 12, [this] { over++; });
    game.Step(0.15);
    ImageExpansion::PlayImageFrameAnimation(image, Sprites(2), 12, [this] { over += 10; });
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(image->node->area->Size().x, image->PreferredSize().x);
    game.Step(1);
    EXPECT_EQ(over, 10);
    EXPECT_EQ(image->node->GetAllWithin<FrameAnimation>().size(), 1u);
    ImageExpansion::PlayImageFrameAnimation(image, Sprites(1), 12, [this] { over += 100; });
    EXPECT_EQ(over, 110) << "a single sprite did not count as the last one";
}

}  // namespace
