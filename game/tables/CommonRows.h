#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// Rows that several features use. In all tables, numeric fields called "name", "describe" and the like are ids of
// texts.

// A numbered constant of the game.
struct ConstValue {
    int32_t id = 0;
    int32_t value = 0;
};
RECORD(ConstValue, id, value)

// A numbered setting of the client. All code that reads it expects the text to be a number.
struct ClientValueData {
    int32_t id = 0;
    std::string value;
};
RECORD(ClientValueData, id, value)

// A currency: gold, stone, gems and so on. The three lists describe the offers that sell it for gems, with one entry
// for each offer.
struct VariableData {
    int32_t id = 0;  // a DirectModificationDataID
    int32_t name = 0;
    int32_t describe = 0;
    int32_t quality = 0;
    std::vector<int32_t> lootNum;  // the amount that the player gets
    std::vector<int32_t> cost;     // the price in gems
    std::vector<int32_t> price;    // the former price, shown beside the present one
};
RECORD(VariableData, id, name, describe, quality, lootNum, cost, price)

// A currency that the player's actions on a map may yield at random, in addition to map objects.
struct NonObjectData {
    int32_t id = 0;  // 8: festival lottery tickets, 9 and 10: items of the backpack
    int32_t maxDailyFreeOutput = 0;
    int32_t way = 0;           // bits: 1 island, 2 chapters, 4 festival maps; 8 to 128 the action, a NonObjectType
    int32_t chance = 0;        // out of 10000
    std::vector<int32_t> num;  // the lowest and the highest amount
    int32_t startlevel = 0;
};
RECORD(NonObjectData, id, maxDailyFreeOutput, way, chance, num, startlevel)

// Hints with their sprites. Row 0 is for the loading screen between the island and a chapter, row n for chapter n.
struct TipsData {
    int32_t id = 0;
    int32_t title = 0;
    std::vector<std::string> icon;
    std::vector<int32_t> desList;
};
RECORD(TipsData, id, title, icon, desList)

// Parts of random names that the game suggests to players. Either part may be empty.
struct RandomNameData {
    enum Language { Chinese = 1, English };

    int32_t id = 0;
    int32_t type = 0;  // a Language
    std::string firstName;
    std::string lastName;
};
RECORD(RandomNameData, id, type, firstName, lastName)

// A word that no player may write.
struct WordBlockList {
    int32_t id = 0;
    std::string content;
};
RECORD(WordBlockList, id, content)

struct BannedRespons {
    int32_t id = 0;
    int32_t content = 0;
};
RECORD(BannedRespons, id, content)

struct EmojiData {
    int32_t id = 0;
    std::string des;
};
RECORD(EmojiData, id, des)

struct CountryData {
    int32_t id = 0;
    std::string country;
};
RECORD(CountryData, id, country)

struct LanguageData {
    int32_t id = 0;
    std::string country;
    std::string language;
};
RECORD(LanguageData, id, country, language)

// A day on which minors may play longer.
struct LegalHoliday {
    int32_t id = 0;
    std::string holiday;
};
RECORD(LegalHoliday, id, holiday)

struct PushAdRewardData {
    int32_t id = 0;
    OutputData mainReward;
    std::vector<int32_t> mainRewardNum;
    std::vector<int32_t> extraReward;
    std::vector<int32_t> extraRewardNum;
};
RECORD(PushAdRewardData, id, mainReward, mainRewardNum, extraReward, extraRewardNum)

struct FloatingAdRewardData {
    int32_t id = 0;
    std::vector<int32_t> reward;
    int32_t weight = 0;
    int32_t group = 0;
};
RECORD(FloatingAdRewardData, id, reward, weight, group)
