#include "engine/core/Game.h"

using namespace engine;

namespace {

std::string ended;

template <char name>
struct Ending {
    int value = 0;
    ~Ending() { ended += name; }
};

PerGame<Ending<'t'>, Ends::First> tweens;
PerGame<Ending<'s'>> shop;
PerGame<Ending<'m'>> mail;

// A node may still start a tween while it is being destroyed. That tween has to be ended as well.
struct Nodes {
    ~Nodes()
    {
        ended += 'n';
        tweens().value = 1;
        mail().value = 1;
    }
};
PerGame<Nodes, Ends::WithScene> nodes;

PerGame<Ending<'p'>, Ends::WithPlayer> purse;

}  // namespace

TEST(Game, EndsWorkThenNodesThenStatesLatestFirst)
{
    for (int i = 0; i < 2; i++) {
        ended.clear();
        {
            Game game;
            EXPECT_EQ(shop().value, 0);
            shop().value = 7;
            nodes();
            tweens();
            mail();
            EXPECT_EQ(shop().value, 7);
        }
        EXPECT_EQ(ended, "tntms");
    }
}

TEST(Game, ForgetsWhatOnePlayerHasWhenAnotherComes)
{
    Game game;
    shop().value = purse().value = 7;
    Game::ChangePlayer();
    EXPECT_EQ(shop().value, 7);
    EXPECT_EQ(purse().value, 0);
}
