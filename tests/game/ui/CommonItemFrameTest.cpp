#include "game/ui/CommonItemFrame.h"

#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t object = 900;  // the test's objects have the ids 9001 to 9007, which end with their rarity

struct ItemFrame : testing::Test {
    ItemFrame()
    {
        for (int32_t rarity = 1; rarity <= 7; rarity++) game.Row<MapObjectData>(object * 10 + rarity).rarity = rarity;
        Templates::Read("panel FrameHolder\n  use CommonItemFrame 0 0 90 90 as=frame", "test");
        frame = game.Show("FrameHolder")->GetWithin<CommonItemFrame>();
    }
    // The parts that a rarity adds to the plain frame.
    std::string Worn() const
    {
        std::string all;
        for (const char* part : {"groundDeration", "innerGlow", "frameDeration_1", "frameDeration_2", "frameDeration_3",
                                 "frameDeration_4", "streamerImage", "illuminateImage"}) {
            if (frame->node->FindBelow(part)->IsActiveInTree()) all += std::string(part) + " ";
        }
        return all;
    }
    TestGame game;
    CommonItemFrame* frame = nullptr;
};

TEST_F(ItemFrame, EachRarityHasItsColourAndDecoration)
{
    for (auto [rarity, worn] : {std::pair{7, "groundDeration innerGlow frameDeration_4 streamerImage illuminateImage "},
                                {2, ""},
                                {6, "groundDeration innerGlow frameDeration_3 streamerImage illuminateImage "},
                                {5, "groundDeration innerGlow frameDeration_2 "},
                                {4, "groundDeration frameDeration_1 "}}) {
        frame->RefreshUI(object * 10 + rarity, {.playAnimation = true});
        EXPECT_EQ(Worn(), worn) << rarity;
        EXPECT_EQ(frame->frame->GetColor(), SharedLooks::RarityToColor(rarity)) << rarity;
    }
    frame->RefreshUI(object * 10 + 6);
    EXPECT_EQ(Worn(), "groundDeration innerGlow frameDeration_3 ");
}

TEST_F(ItemFrame, CurrenciesHaveTheRarityOfTheirOwnTable)
{
    game.Row<VariableData>(3).quality = 3;
    game.Row<MapObjectData>(3).rarity = 7;
    frame->RefreshUI(3);
    EXPECT_EQ(frame->frame->GetColor(), SharedLooks::RarityToColor(3));
}

TEST_F(ItemFrame, AnimatesOnlyOnceHoweverOftenItIsFilled)
{
    for (int i = 0; i < 3; i++) {
        game.Step(0.3);
        frame->RefreshUI(object * 10 + 7, {.playAnimation = true});
    }
    // Two animations at once would make the glow jump to and fro. With a single one it grows steadily.
    float before = 0;
    for (int i = 0; i < 20; i++) {
        game.Step(1 / 30.0);
        float now = frame->illuminateImage->GetColor().a;
        EXPECT_GT(now, before);
        EXPECT_LT(now, before + 0.1f);
        before = now;
    }
    game.Step(2.6);
    EXPECT_TRUE(frame->illuminateImage->node->IsActiveInTree());
}

}  // namespace
