#include "game/tables/Loot.h"

#include <network.pb.h>

#include "game/core/RandomMgr.h"
#include "game/tables/MapObjectRows.h"
#include "tests/TestGame.h"

TEST(Loot, TheFirstEntryThatHitsIsTheResult)
{
    TestGame game;
    const int32_t always = 10002, never = 0;
    for (int32_t id : {901, 902, 903}) game.Row<MapObjectData>(id);
    game.Row<LootData>(5).outputItems = {{{1, 901, never}}, ObjectInfo{1, 903}};

    struct Case {
        OutputData output;
        int32_t id;
        size_t recorded;  // random draws that are recorded
    };
    const Case cases[] = {
        {{{{1, 901, never}, {1, 902, always}, {1, 903, always}}, {}}, 902, 2},
        {{{{1, 901, never}}, ObjectInfo{1, 902}}, 902, 1},
        {{{{2, 5, always}, {1, 901, always}}, {}}, 903, 2},  // leads on to row 5 of the loot table
        {{{{7, 901, always}, {1, 902, always}}, {}}, 902, 1},
        {{{{1, 999, always}}, ObjectInfo{1, 901}}, 0, 1},  // no such object
        {{{{1, 901, never}}, {}}, 0, 1},
        {{}, 0, 0},
    };
    for (const Case& c : cases) {
        auto idOf = [](const MapObjectData* row) { return row ? row->id : 0; };
        EXPECT_EQ(idOf(c.output.GetOutputResult()), c.id);
        RandomMgr::StartRandom();
        EXPECT_EQ(idOf(c.output.GetRandOutputResult(GameProto::RANDOM_ACTION_WIND_PRODUCT)), c.id);
        EXPECT_EQ(RandomMgr::GetResult().size(), c.recorded);
    }
}
