#include "engine/scene/Area.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Pointer.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/FlyAnimationComponent.h"
#include "game/presentation/ThrowItemAnimationTemplate.h"
#include "game/presentation/TipFlyMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

struct Flights : testing::Test {
    TestGame game;
    std::vector<std::string> arrived;
    double waited = 0;

    // A flight of 150 canvas units across the middle of the screen. It takes 0.15 seconds.
    TipFlyMessage Message(std::string icon, Vec3 from = {-1, 0})
    {
        TipFlyMessage message{.startPos = from, .iconName = std::move(icon), .endPos = from + Vec3(2, 0), .time = 1};
        message.callback = [this](TipFly& fly) { arrived.push_back(fly.Data().iconName); };
        return message;
    }
    static size_t InTheAir() { return Scene::Root()->GetAllWithin<TipFly>(Node::Hidden::Skip).size(); }
    static size_t Trails()
    {
        size_t count = 0;
        Scene::Root()->Walk(Node::Hidden::Skip, [&](const Node& node) {
            count += node.Name() == "tail";
            return false;
        });
        return count;
    }
};

TEST_F(Flights, IconsFromTheSamePlaceStartOneAfterAnother)
{
    AnimMgr::PlayTipFlyAnimation(Message("icon_coin"));
    AnimMgr::PlayTipFlyAnimation(Message("icon_stone"));
    AnimMgr::PlayTipFlyAnimation(Message("icon_exp"));
    AnimMgr::PlayTipFlyAnimation(Message("icon_gift", {-1, 3}));
    game.Step(0.19);
    EXPECT_EQ(arrived, (std::vector<std::string>{"icon_coin", "icon_gift"}));
    game.Step(0.1);
    EXPECT_EQ(arrived.size(), 3u);
    game.Step(0.1);
    EXPECT_EQ(arrived, (std::vector<std::string>{"icon_coin", "icon_gift", "icon_stone", "icon_exp"}));
}

TEST_F(Flights, IconsArriveFadeAndReturnToTheirPool)
{
    TipFlyMessage message = Message("icon_coin");
    Vec3 place;
    size_t there = 0;
    message.callback = [&](TipFly& fly) {
        place = fly.node->WorldPosition();
        there = InTheAir();
    };
    EXPECT_NEAR(TipFlyMgr::GetMoveTime(message), 0.15f, 0.001);
    AnimMgr::PlayTipFlyAnimation(message);
    game.Step(0.2);
    EXPECT_NEAR((place - message.endPos).Length(), 0, 0.01);
    EXPECT_EQ(there, 1u);
    EXPECT_EQ(Trails(), 1u);
    game.Step(0.2);
    EXPECT_EQ(InTheAir(), 0u);
    EXPECT_EQ(Trails(), 0u) << "the trail stayed when its icon went back into the pool";
}

TEST_F(Flights, IconsCatchNoTouches)
{
    AnimMgr::PlayTipFlyAnimation(Message("icon_coin"));
    game.Step(0.05);
    const Node& icon = *Scene::Root()->GetAllWithin<TipFly>(Node::Hidden::Skip).at(0)->node;
    Vec2 place = Canvas::Of(icon)->GetCamera()->WorldToScreen(icon.WorldPosition());
    EXPECT_TRUE(engine::Pointers::Hits(place).empty());
}

TEST_F(Flights, GemsBurstApartFirst)
{
    for (int i = 0; i < 20; i++) AnimMgr::PlayTipFlyGemAnimation(Message("3"));
    game.Step(0.75);
    EXPECT_TRUE(arrived.empty());
    game.Step(2.5);
    EXPECT_EQ(arrived.size(), 20u);
}

TEST_F(Flights, ClearedIconsNeverArrive)
{
    AnimMgr::PlayTipFlyAnimation(Message("icon_coin"));
    game.Step(0.05);
    AnimMgr::PlayTipFlyAnimation(Message("icon_stone"));
    TipFlyMgr::ClearAllTipFly();
    game.Step(1);
    EXPECT_TRUE(arrived.empty());
    EXPECT_EQ(InTheAir(), 0u);
}

TEST(ThrownTickets, JumpAsideThenFlyUnlessTheMapIsCleared)
{
    SmallMap game{{"...", ".a.", "..."}, {{'a', 10101}}};
    game.Show("MainUI");
    game.Build();
    auto flying = [] { return Scene::Root()->GetAllWithin<TipFly>(Node::Hidden::Skip).size(); };
    ThrowItemAnimationTemplate::ThrowTicketFrom(*game.At(1, 1));
    game.Step(0.9);
    EXPECT_EQ(flying(), 0u);
    game.Step(0.2);
    EXPECT_EQ(flying(), 1u);

    ThrowItemAnimationTemplate::ThrowTicketFrom(*game.At(1, 1));
    game.Step(0.9);
    MapMgr::ClearMap();
    game.Step(0.2);
    EXPECT_EQ(flying(), 0u);
}

TEST(FlyAnimationComponent, ArrivesAndCallsBackOnce)
{
    TestGame game;
    auto* flying = Scene::Root()->AddChild("flying")->Add<FlyAnimationComponent>();
    int arrivals = 0;
    flying->InitData({5, 5}, [&] { arrivals++; });
    game.Step(15);
    EXPECT_EQ(arrivals, 1);
}

}  // namespace
