#include "game/tables/ResolveTypeUtil.h"

#include "tests/TestGame.h"
#include "tests/TestLog.h"

using Value = ResolveTypeUtil::Value;
using namespace std::string_literals;

TEST(ResolveTypeUtil, ReadsCellsForTheClient)
{
    TestGame game;
    using Numbers = std::vector<int32_t>;
    const std::tuple<const char*, const char*, Value> cases[] = {
        {"int", "", 0},
        {"int", " [12] ", 12},
        {"long", "-5000000000", int64_t(-5'000'000'000)},
        {"float", "0.5", 0.5f},
        {"bool", "2", true},
        {"boolean", "", false},
        {"string", " a b\\n[c] ", "a b\nc"s},
        {"int[]", "1|2:3,4-5", Numbers{1, 2, 3, 4, 5}},
        {"int[]", "-5", Numbers{5}},
        {"string[]", "a||b", std::vector{"a"s, "b"s}},
        {"Vector2", "1.5,2,3", engine::Vec2{1.5f, 2}},
        {"Vector3", "", engine::Vec3()},
        {"Item", "7,2", Numbers{7, 2}},
        {"OutputData", "1,2,3,4,5", OutputData{{{3, 4, 5}}, ObjectInfo{1, 2}}},
        {"OutputData", "", OutputData{}},
        {"LotteryOutputData", "100,1,2001,3", LotteryOutputData{{{100, 2001, 1, 3}}}},
        {"LotteryOutputData", "100,1", LotteryOutputData{}},
    };
    for (const auto& [type, cell, value] : cases) {
        EXPECT_EQ(ResolveTypeUtil::GetType(type, cell, "Shop"), value) << type << " " << cell;
    }
    for (const auto& line : TestLog::Lines()) EXPECT_LT(line.level, engine::LogLevel::Error) << line.text;
}

TEST(ResolveTypeUtil, ReadsCellsForTheServer)
{
    TestGame game;
    const std::tuple<const char*, const char*, Value> cases[] = {
        {"int", "", {}},
        {"string", "a b", "ab"s},
        {"Item", "1,2,3,4", std::vector<Item>{{1, 2}, {3, 4}}},
        {"Item", "1,2,3", std::vector<Item>{}},
        {"LotteryStageOutputData", "10,7,2", std::vector<LotteryStageOutputData>{{10, {7, 2}}}},
        {"LotteryOutputData", "100,1,2001,3", std::vector<WeightItem>{{100, 1, 2001, 3}}},
        {"ItemRate", "1,2,3,4,5", std::vector<ItemRate>{{1, 2, 0}, {3, 4, 5}}},
        {"Point", "[3,4][5,6]", std::vector<Coordinate>{{3, 4}, {5, 6}}},
    };
    for (const auto& [type, cell, value] : cases) {
        EXPECT_EQ(ResolveTypeUtil::GetServerType(type, cell, "Shop", 9), value) << type << " " << cell;
    }
}

TEST(ResolveTypeUtil, ReturnsAndLogsCellsThatItCannotRead)
{
    TestGame game;
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"bool", "true", "表Shop**数值true该类型不存在bool**"},
        {"Vector2", "1", "表Shop**数值1该类型不存在Vector2**"},
        {"int", "3000000000", "表Shop**数值3000000000该类型不存在int**"},
        {"OutputData", "1,2,3,4", "表Shop**数值1,2,3,4出错"},
        {"OutputData", "1,2,3,4", "表Shop**数值1,2,3,4该类型不存在OutputData**"},
        {"Colour", "red", "表Shop**数值red该类型不存在Colour"},
        {"Point", "3,4", "表Shop**数值3,4该类型不存在Point"},
    };
    for (const auto& [type, cell, message] : cases) {
        EXPECT_EQ(ResolveTypeUtil::GetType(type, cell, "Shop"), Value(std::string(cell)));
        EXPECT_TRUE(TestLog::Contains(message)) << message;
    }
    ResolveTypeUtil::GetServerType("double", "[]", "Shop", 9);
    EXPECT_TRUE(TestLog::Contains("表Shop**数值行9该类型不存在double**"));
}
