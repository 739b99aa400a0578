#include "engine/assets/Json.h"

#include <gtest/gtest.h>

using engine::FromJson;
using engine::Json;
using engine::JsonError;
using engine::ToJson;

namespace {

enum class Ground : uint8_t { Water, Grass, Dead };
ENUM_NAMES(Ground, Water, Grass, Dead)

struct Thing {
    int32_t Id = 7;
    int64_t stamp = 0;
    float scale = 1;
    bool open = false;
    std::string name;
    Ground ground = Ground::Grass;
    std::vector<Thing> parts;
    std::shared_ptr<Thing> guest;
    std::optional<int32_t> price;
    engine::Dict<std::string, std::vector<int32_t>> places;
    Json any;
};
RECORD(Thing, Id, stamp, scale, open, name, ground, parts, guest, price, places, any)

struct Small {
    int32_t Id = 0;
    Ground Kind = Ground::Water;
};
RECORD(Small, Id, Kind)

std::string ErrorOf(const std::function<void()>& call)
{
    try {
        call();
    } catch (const JsonError& error) {
        return error.what();
    }
    return "no error";
}

}  // namespace

TEST(Json, RecordsAreWrittenInDeclaredOrderAndReadBackTheSame)
{
    Thing thing;
    thing.stamp = 1'700'000'000'123;
    thing.scale = 0.1f;
    thing.name = "龙 \"A\"\n\x01";
    thing.ground = Ground::Dead;
    thing.parts.resize(1);
    thing.guest = std::make_shared<Thing>();
    thing.places["zoo"] = {3, -1};
    thing.places["bay"] = {};
    thing.any = Json::Parse(R"({"b":[1,2.5,null],"a":true})");
    std::string part = R"({"Id":7,"stamp":0,"scale":1,"open":false,"name":"","ground":"Grass","parts":[],"guest":null,)"
                       R"("price":null,"places":{},"any":null})";
    std::string text = R"({"Id":7,"stamp":1700000000123,"scale":0.1,"open":false,"name":"龙 \"A\"\n\u0001",)"
                       R"("ground":"Dead","parts":[)" +
                       part + R"(],"guest":)" + part +
                       R"(,"price":null,"places":{"zoo":[3,-1],"bay":[]},"any":{"b":[1,2.5,null],"a":true}})";
    EXPECT_EQ(ToJson(thing), text);
    EXPECT_EQ(ToJson(FromJson<Thing>(text)), text);
}

TEST(Json, AStyleCanLowerFirstLettersAndWriteEnumsAsNumbers)
{
    EXPECT_EQ(ToJson(Small{3, Ground::Dead}, {.lowerFirst = true, .enumNumbers = true}), R"({"id":3,"kind":2})");
}

TEST(Json, ReadingIgnoresTheUnknownAndKeepsDefaults)
{
    auto thing = FromJson<Thing>(R"({"id":1,"more":{"Id":[2]},"name":null,"price":5,"ground":0})");
    EXPECT_EQ(thing.Id, 7);
    EXPECT_EQ(thing.name, "");
    EXPECT_EQ(thing.price, 5);
    EXPECT_EQ(thing.ground, Ground::Water);
    EXPECT_GT(FromJson<Thing>(R"({"scale":9223372036854775808})").scale, 9e18f);
}

TEST(Json, AWrongValueIsNamedWithItsPlace)
{
    struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"([{"Id":1},{"Id":"x"}])", "[1].Id: a text where a whole number belongs"},
        {R"([{"Id":3000000000}])", "[0].Id: a number out of range where a whole number belongs"},
        {R"([{"Id":1.5}])", "[0].Id: a fraction where a whole number belongs"},
        {R"([{"parts":[{"ground":"Sky"}]}])", "[0].parts[0].ground: the unknown name \"Sky\" where a name belongs"},
        {R"({"Id":1})", "an object where a list belongs"},
        {"null", "null where a list belongs"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ErrorOf([&] { FromJson<std::vector<Thing>>(c.text); }), c.error) << c.text;
    }
}

TEST(Json, ProblemsAreReportedAndReadingGoesOn)
{
    std::vector<std::string> heard;
    auto things = FromJson<std::vector<Thing>>(R"([{"Id":1,"colour":{"a":1}},{"open":[1,{}],"Id":2,"stamp":3}])",
                                               [&](auto where, auto) { heard.emplace_back(where); });
    EXPECT_EQ(heard, (std::vector<std::string>{"[0].colour", "[1].open"}));
    EXPECT_EQ(things.at(1).Id, 2);
    EXPECT_EQ(things.at(1).stamp, 3);
}

TEST(Json, MalformedTextIsRefused)
{
    for (std::string text : {"", "{", "[1,]", "{\"a\":1} x", "\"\xFF\"", "'a'"}) {
        EXPECT_FALSE(Json::TryParse(text)) << text;
        EXPECT_THROW(FromJson<Thing>(text), JsonError) << text;
    }
    EXPECT_FALSE(Json::TryParse(std::string(100'000, '[')));
}

TEST(Json, FreeObjectsKeepTheirOrderAndTypedReadsAreStrict)
{
    Json json = Json::Parse(R"({"z":1,"a":"text","list":[{"Id":4}],"none":null})");
    json["b"] = 2.5f;
    json["z"] = int64_t(5'000'000'000);
    EXPECT_EQ(json.ToText(), R"({"z":5000000000,"a":"text","list":[{"Id":4}],"none":null,"b":2.5})");
    EXPECT_EQ(json.Get<int64_t>("z"), 5'000'000'000);
    EXPECT_EQ(json.Get<std::vector<Small>>("list")[0].Id, 4);
    EXPECT_EQ(json.Get("missing", 3), 3);
    EXPECT_THROW(json.Get<int32_t>("missing"), JsonError);
    EXPECT_THROW(json.Get<int32_t>("a"), JsonError);
    EXPECT_THROW(json.Get<std::string>("none"), JsonError);
    EXPECT_THROW(json.Get<int32_t>("z"), JsonError);
}
