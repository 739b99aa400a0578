#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Math.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/Loot.h"
#include "game/tables/MapRows.h"

// The server's tables use these three records where the client's use LotteryItemData, ObjectInfo and lists of numbers.
struct WeightItem {
    uint32_t weight = 0;
    int32_t quality = 0;
    int32_t id = 0;
    int32_t count = 0;
    bool operator==(const WeightItem&) const = default;
};

struct ItemRate {
    int32_t type = 0;
    int32_t index = 0;
    int32_t rate = 0;
    bool operator==(const ItemRate&) const = default;
};

struct LotteryStageOutputData {
    int32_t count = 0;
    Item item;
    bool operator==(const LotteryStageOutputData&) const = default;
};

// Turns a cell of a designers' sheet into the value of a table's field, by the type that stands over the column. Lists
// are split at "|", "-", ":" and ",", so there are no negative numbers in them. A cell that cannot be read is logged
// and given back as text.
class ResolveTypeUtil {
public:
    using Value =
        std::variant<std::monostate, int32_t, int64_t, double, float, bool, std::string, std::vector<int32_t>,
                     std::vector<double>, std::vector<float>, std::vector<std::string>, engine::Vec2, engine::Vec3,
                     OutputData, LotteryOutputData, std::vector<Item>, std::vector<LotteryStageOutputData>,
                     std::vector<WeightItem>, std::vector<ItemRate>, std::vector<Coordinate>>;

    static Value GetType(std::string_view typeName, std::string_view cell, std::string_view tableName);
    // std::monostate for an empty cell.
    static Value GetServerType(std::string_view typeName, std::string_view cell, std::string_view tableName,
                               int32_t row);

    // These throw std::invalid_argument when a number is missing or malformed.
    static engine::Vec2 Vector2Parse(std::string_view text);
    static engine::Vec3 Vector3Parse(std::string_view text);
    static std::vector<int32_t> ListParsestring(std::string_view text);
};
