#include "game/storage/Unfinished.h"

#include "game/storage/LocalCache.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

struct Bet {
    int32_t gems = 0;
    std::vector<int32_t> prizes;
};
RECORD(Bet, gems, prizes)
constexpr Unfinished<Bet> bet("bet");

}  // namespace

TEST(Unfinished, ANoteSurvivesTheProgramAndBelongsToItsPlayer)
{
    TestGame game;
    bet.Note({1});  // nobody is logged in
    EXPECT_FALSE(bet.Noted());

    LocalCache::Init(7);
    bet.Note({100, {5}});
    bet.Note({200, {5, 6}});
    LocalCache::Init(8);
    EXPECT_FALSE(bet.Noted());
    LocalCache::Init(7);
    ASSERT_TRUE(bet.Noted());
    EXPECT_EQ(bet.Noted()->gems, 200);
    EXPECT_EQ(bet.Noted()->prizes, (std::vector<int32_t>{5, 6}));

    LocalCache::Store().Run("UPDATE unfinished SET matter = '{\"gems\":'");
    ExpectException("bet");
    EXPECT_FALSE(bet.Noted()) << "a damaged note was read";
    bet.Note({300});
    EXPECT_EQ(bet.Noted()->gems, 300);

    bet.Forget();
    EXPECT_FALSE(bet.Noted());
}
