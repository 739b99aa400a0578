#include "game/tables/ResolveTypeUtil.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "game/core/Debug.h"

using engine::Format;
using Value = ResolveTypeUtil::Value;
namespace text = engine::text;

namespace {

std::string Without(std::string_view all, std::string_view characters)
{
    std::string left;
    for (char c : all) {
        if (characters.find(c) == characters.npos) left += c;
    }
    return left;
}

template <class T>
T To(std::string_view number)
{
    std::optional<T> value;
    if constexpr (std::is_same_v<T, int32_t>) {
        value = text::ToInt(number);
    } else if constexpr (std::is_integral_v<T>) {
        auto whole = text::ToInt64(number);
        if (whole && T(*whole) == *whole) value = T(*whole);
    } else {
        value = text::ToDouble(number);
    }
    if (!value) throw std::invalid_argument(Format("\"{0}\" is no such number", number));
    return *value;
}

std::vector<std::string> Pieces(std::string_view all)
{
    std::vector<std::string> pieces;
    while (!all.empty()) {
        size_t end = std::min(all.find_first_of("|-:,"), all.size());
        if (end > 0) pieces.emplace_back(all.substr(0, end));
        all.remove_prefix(std::min(end + 1, all.size()));
    }
    return pieces;
}

template <class T>
std::vector<T> List(std::string_view all)
{
    std::vector<T> numbers;
    for (const std::string& piece : Pieces(all)) numbers.push_back(To<T>(piece));
    return numbers;
}

template <class T>
T At(const std::vector<std::string>& pieces, size_t index)
{
    if (index >= pieces.size()) throw std::invalid_argument("a number is missing");
    return To<T>(pieces[index]);
}

// The cell holds the type and id of the default, then type, id and rate of each entry.
OutputData Output(std::string_view cell)
{
    auto pieces = Pieces(cell);
    OutputData output;
    if (pieces.size() < 2) return output;
    output.defaultLoot = ObjectInfo{At<int32_t>(pieces, 0), At<int32_t>(pieces, 1), 0};
    for (size_t i = 2; i < pieces.size(); i += 3) {
        output.rateLootList.push_back({At<int32_t>(pieces, i), At<int32_t>(pieces, i + 1), At<int32_t>(pieces, i + 2)});
    }
    return output;
}

LotteryOutputData Lottery(std::string_view cell)
{
    auto pieces = Pieces(cell);
    LotteryOutputData lottery;
    if (pieces.size() < 4) return lottery;
    for (size_t i = 0; i < pieces.size(); i += 4) {
        LotteryItemData& item = lottery.lotteryItemDatas.emplace_back();
        item.rate = At<uint32_t>(pieces, i);
        item.type = At<int32_t>(pieces, i + 1);
        item.itemId = At<int32_t>(pieces, i + 2);
        item.count = At<int32_t>(pieces, i + 3);
    }
    return lottery;
}

// Makes a T of every `size` numbers. None at all when the number of numbers is no multiple of `size`.
template <class T, class Make>
std::vector<T> Groups(std::string_view cell, size_t size, Make make)
{
    auto numbers = List<int32_t>(cell);
    std::vector<T> groups;
    if (numbers.size() % size) return groups;
    for (size_t i = 0; i < numbers.size(); i += size) groups.push_back(make(&numbers[i]));
    return groups;
}

Value ServerItems(std::string_view cell)
{
    return Groups<Item>(cell, 2, [](const int32_t* n) { return Item{n[0], n[1]}; });
}

Value ServerStages(std::string_view cell)
{
    return Groups<LotteryStageOutputData>(cell, 3,
                                          [](const int32_t* n) { return LotteryStageOutputData{n[0], {n[1], n[2]}}; });
}

Value ServerLottery(std::string_view cell)
{
    std::vector<WeightItem> items;
    for (const LotteryItemData& one : Lottery(cell).lotteryItemDatas) {
        items.push_back({one.rate, one.type, one.itemId, one.count});
    }
    return items;
}

Value ServerOutput(std::string_view cell)
{
    OutputData output = Output(cell);
    std::vector<ItemRate> rates;
    auto add = [&](const ObjectInfo& one) { rates.push_back({one.itemType, one.itemIndex, one.rate}); };
    if (output.defaultLoot) add(*output.defaultLoot);
    for (const ObjectInfo& one : output.rateLootList) add(one);
    return rates;
}

// Parses points like "[3,4][5,6]".
Value ServerPoints(std::string_view cell)
{
    std::vector<Coordinate> points;
    for (const std::string& piece : text::Split(cell, ']')) {
        if (piece.empty()) continue;
        auto pieces = Pieces(Without(piece, "["));
        points.push_back({At<int32_t>(pieces, 0), At<int32_t>(pieces, 1)});
    }
    return points;
}

template <class T>
Value NumberOrZero(std::string_view cell)
{
    return To<T>(cell.empty() ? "0" : cell);
}
template <class T>
Value Number(std::string_view cell)
{
    return To<T>(cell);
}
template <class T>
Value ListOf(std::string_view cell)
{
    return List<T>(cell);
}

Value ClientText(std::string_view cell) { return text::Replace(cell, "\\n", "\n"); }
Value ServerText(std::string_view cell) { return std::string(cell); }
Value ClientFlag(std::string_view cell) { return To<int32_t>(cell.empty() ? "0" : cell) >= 1; }
Value ServerFlag(std::string_view cell) { return To<int32_t>(cell) >= 1; }
Value Texts(std::string_view cell) { return Pieces(cell); }
Value Pair(std::string_view cell) { return ResolveTypeUtil::Vector2Parse(cell); }
Value Triple(std::string_view cell) { return ResolveTypeUtil::Vector3Parse(cell); }
Value ClientLottery(std::string_view cell) { return Lottery(cell); }
Value ClientOutput(std::string_view cell) { return Output(cell); }

// How to read a cell of some type. The cell has `first` numbers, followed by groups of `group` numbers.
struct Form {
    Value (*read)(std::string_view cell) = nullptr;
    size_t first = 0, group = 1;
};

struct Type {
    std::string_view name;
    Form client, server;
};

constexpr Type types[] = {
    {"int", {NumberOrZero<int32_t>}, {NumberOrZero<int32_t>}},
    {"long", {NumberOrZero<int64_t>}, {NumberOrZero<int64_t>}},
    {"double", {NumberOrZero<double>}, {Number<double>}},
    {"float", {NumberOrZero<float>}, {Number<float>}},
    {"string", {ClientText}, {ServerText}},
    {"bool", {ClientFlag}, {ServerFlag}},
    {"boolean", {ClientFlag}, {ServerFlag}},
    {"int[]", {ListOf<int32_t>}, {ListOf<int32_t>}},
    {"double[]", {ListOf<double>}, {ListOf<double>}},
    {"float[]", {ListOf<float>}, {ListOf<float>}},
    {"string[]", {Texts}, {Texts}},
    {"Vector2", {Pair}, {Pair}},
    {"Vector3", {Triple}, {Triple}},
    {"Item", {ListOf<int32_t>}, {ServerItems}},
    {"LotteryStageOutputData", {ListOf<int32_t>}, {ServerStages}},
    {"LotteryOutputData", {ClientLottery, 0, 4}, {ServerLottery, 0, 4}},
    {"OutputData", {ClientOutput, 2, 3}, {ServerOutput}},
    {"ItemRate", {ClientOutput, 2, 3}, {ServerOutput}},
    {"Point", {}, {ServerPoints}},
};

Value Resolve(std::string_view typeName, Form Type::* side, const std::string& cell, std::string_view tableName,
              std::string_view row)
{
    auto type = std::ranges::find(types, typeName, &Type::name);
    const Form form = type == std::end(types) ? Form() : type->*side;
    if (!form.read) {
        Debug::LogErrorFormat("表{0}**数值{1}该类型不存在{2}", tableName, cell, typeName);
        return cell;
    }
    size_t count = Pieces(cell).size();
    if (count >= form.group && (count - form.first) % form.group) {
        Debug::LogErrorFormat("表{0}**数值{1}出错", tableName, cell);
    }
    try {
        return form.read(cell);
    } catch (const std::invalid_argument& failure) {
        Debug::LogErrorFormat("表{0}**数值{1}{2}该类型不存在{3}**{4}", tableName, cell, row, typeName, failure.what());
        return cell;
    }
}

}  // namespace

Value ResolveTypeUtil::GetType(std::string_view typeName, std::string_view cell, std::string_view tableName)
{
    std::string cleaned(text::Trim(Without(cell, "[]")));
    return Resolve(typeName, &Type::client, cleaned, tableName, "");
}

Value ResolveTypeUtil::GetServerType(std::string_view typeName, std::string_view cell, std::string_view tableName,
                                     int32_t row)
{
    if (cell.empty()) return {};
    std::string cleaned = typeName == "Point" ? std::string(cell) : Without(cell, "[] ");
    return Resolve(typeName, &Type::server, cleaned, tableName, Format("行{0}", row));
}

engine::Vec2 ResolveTypeUtil::Vector2Parse(std::string_view text)
{
    if (text.empty()) return {};
    auto pieces = Pieces(text);
    return {At<float>(pieces, 0), At<float>(pieces, 1)};
}

engine::Vec3 ResolveTypeUtil::Vector3Parse(std::string_view text)
{
    if (text.empty()) return {};
    auto pieces = Pieces(text);
    return {At<float>(pieces, 0), At<float>(pieces, 1), At<float>(pieces, 2)};
}

std::vector<int32_t> ResolveTypeUtil::ListParsestring(std::string_view text) { return List<int32_t>(text); }
