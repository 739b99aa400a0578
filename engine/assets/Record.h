#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/assets/Json.h"
#include "engine/core/Dict.h"

// Records are plain structs that are stored and sent as JSON. One line beside the struct names its members in the order
// in which they are written; another one, beside an enumeration, lists the names of its values:
//     struct Cell { int32_t x = 0, y = 0; Ground ground = Ground::Grass; std::vector<Cell> parts; };
//     RECORD(Cell, x, y, ground, parts)
//     ENUM_NAMES(Ground, Water, Grass, Dead)
//     std::string text = engine::ToJson(cell);    Cell cell = engine::FromJson<Cell>(text);
// An empty optional or shared_ptr is written as null. When a record is read, names must match exactly and unknown ones
// are ignored; a member that is missing or null keeps the value that the struct gives it. A record may also be written
// as the list of its values, in the order of its members: [3, 4] for a Cell.
namespace engine {

struct JsonStyle {
    bool lowerFirst = false;   // "deviceId" for a member DeviceId
    bool enumNumbers = false;  // 1 instead of "Grass"
};

// Called for every value that does not fit, with its path, such as "[3].price", and the reason. The value is skipped
// and reading goes on.
using JsonProblem = std::function<void(std::string_view where, std::string_view what)>;

class EnumNames {
public:
    template <class E>
    EnumNames(std::string_view names, std::initializer_list<E> values)
    {
        for (E value : values) all.emplace_back(TakeName(names), int64_t(value));
    }
    explicit EnumNames(std::vector<std::pair<std::string, int64_t>> all) : all(std::move(all)) {}
    const std::string* Find(int64_t value) const;
    std::optional<int64_t> Find(std::string_view name) const;

    static std::string TakeName(std::string_view& names);  // removes the first name from "a, b, c" and returns it

private:
    std::vector<std::pair<std::string, int64_t>> all;
};

struct JsonMember;

// Describes a type, so that one reader and one writer serve all types and need not be templates.
struct JsonShape {
    // Free is a Json, which takes any value; Maybe is an optional or a shared_ptr.
    enum class Kind { Bool, Whole, Float, Double, Text, Free, Record, List, Map, Maybe };

    Kind kind;
    uint8_t bytes = 0;  // the size of a whole number or enumeration
    bool isSigned = false;
    const EnumNames& (*names)() = nullptr;

    const std::vector<JsonMember>& (*members)() = nullptr;

    // For List, Map and Maybe: the type of the elements, and functions that add an element (in a map under its key),
    // remove all elements and visit each of them.
    const JsonShape* element = nullptr;
    void* (*add)(void* at, std::string_view key) = nullptr;
    void (*clear)(void* at) = nullptr;
    using Visit = std::function<void(std::string_view key, const void* element)>;
    void (*each)(const void* at, const Visit& visit) = nullptr;
};

struct JsonMember {
    std::string name;
    size_t offset;
    const JsonShape* shape;
};

template <class T>
constexpr JsonShape MakeJsonShape();
template <class T>
inline constexpr JsonShape jsonShape = MakeJsonShape<T>();

void ReadJson(std::string_view text, const JsonShape& shape, void* to, const JsonProblem* problem);
void ReadJson(const Json& json, const JsonShape& shape, void* to);
std::string WriteJson(const JsonShape& shape, const void* from, JsonStyle style);

template <class T>
T FromJson(std::string_view text)
{
    T value{};
    ReadJson(text, jsonShape<T>, &value, nullptr);
    return value;
}

// Tells `problem` of values that do not fit, instead of throwing. Text that is no JSON still throws.
template <class T>
T FromJson(std::string_view text, const JsonProblem& problem)
{
    T value{};
    ReadJson(text, jsonShape<T>, &value, &problem);
    return value;
}

template <class T>
std::string ToJson(const T& value, JsonStyle style = {})
{
    return WriteJson(jsonShape<T>, &value, style);
}

template <class T>
T Json::As() const
{
    T result{};
    ReadJson(*this, jsonShape<T>, &result);
    return result;
}

// Listed is derived from the type, so that in it the bare names, such as x and y, mean the members.
#define RECORD(Type, ...)                                                                                              \
    inline const std::vector<engine::JsonMember>& JsonMembersOf(const Type*)                                           \
    {                                                                                                                  \
        struct Listed : Type {                                                                                         \
            std::vector<engine::JsonMember> jsonMembers = engine::ListMembers<Type>(*this, #__VA_ARGS__, __VA_ARGS__); \
        };                                                                                                             \
        static const std::vector<engine::JsonMember> members = Listed().jsonMembers;                                   \
        return members;                                                                                                \
    }

#define ENUM_NAMES(Type, ...)                                                                         \
    inline const engine::EnumNames& EnumNamesOf(Type)                                                 \
    {                                                                                                 \
        using enum Type;                                                                              \
        static const engine::EnumNames names(#__VA_ARGS__, std::initializer_list<Type>{__VA_ARGS__}); \
        return names;                                                                                 \
    }

template <class Record, class... M>
std::vector<JsonMember> ListMembers(const Record& record, std::string_view names, const M&... members)
{
    auto offset = [&](const void* member) {
        return size_t(static_cast<const char*>(member) - reinterpret_cast<const char*>(&record));
    };
    return {JsonMember{EnumNames::TakeName(names), offset(&members), &jsonShape<M>}...};
}

namespace shapes {

template <class T>
constexpr bool isRecord = requires(const T* record) { JsonMembersOf(record); };
template <class T>
constexpr bool isNamedEnum = requires(T value) { EnumNamesOf(value); };

template <class T>
struct ContainerTraits;  // adds, removes and visits the elements of a list, map, optional or shared_ptr

template <class T>
struct ContainerTraits<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "the elements of vector<bool> have no address; use vector<int8_t>");
    using Element = T;
    static constexpr auto kind = JsonShape::Kind::List;
    static void* Add(std::vector<T>& list, std::string_view) { return &list.emplace_back(); }
    static void Clear(std::vector<T>& list) { list.clear(); }
    static void Each(const std::vector<T>& list, const JsonShape::Visit& visit)
    {
        for (const T& element : list) visit({}, &element);
    }
};

template <class T>
struct ContainerTraits<Dict<std::string, T>> {
    using Element = T;
    static constexpr auto kind = JsonShape::Kind::Map;
    static void* Add(Dict<std::string, T>& map, std::string_view key) { return &map[std::string(key)]; }
    static void Clear(Dict<std::string, T>& map) { map.Clear(); }
    static void Each(const Dict<std::string, T>& map, const JsonShape::Visit& visit)
    {
        for (const auto& [key, element] : map) visit(key, &element);
    }
};

template <class T>
struct ContainerTraits<std::map<std::string, T>> {
    using Element = T;
    static constexpr auto kind = JsonShape::Kind::Map;
    static void* Add(std::map<std::string, T>& map, std::string_view key) { return &map[std::string(key)]; }
    static void Clear(std::map<std::string, T>& map) { map.clear(); }
    static void Each(const std::map<std::string, T>& map, const JsonShape::Visit& visit)
    {
        for (const auto& [key, element] : map) visit(key, &element);
    }
};

template <class T>
struct ContainerTraits<std::optional<T>> {
    using Element = T;
    static constexpr auto kind = JsonShape::Kind::Maybe;
    static void* Add(std::optional<T>& maybe, std::string_view) { return &maybe.emplace(); }
    static void Clear(std::optional<T>& maybe) { maybe.reset(); }
    static void Each(const std::optional<T>& maybe, const JsonShape::Visit& visit)
    {
        if (maybe) visit({}, &*maybe);
    }
};

template <class T>
struct ContainerTraits<std::shared_ptr<T>> {
    using Element = T;
    static constexpr auto kind = JsonShape::Kind::Maybe;
    static void* Add(std::shared_ptr<T>& maybe, std::string_view)
    {
        maybe = std::make_shared<T>();
        return maybe.get();
    }
    static void Clear(std::shared_ptr<T>& maybe) { maybe.reset(); }
    static void Each(const std::shared_ptr<T>& maybe, const JsonShape::Visit& visit)
    {
        if (maybe) visit({}, maybe.get());
    }
};

}  // namespace shapes

template <class T>
constexpr JsonShape MakeJsonShape()
{
    using Kind = JsonShape::Kind;
    if constexpr (std::is_same_v<T, bool>) {
        return {Kind::Bool};
    } else if constexpr (std::is_integral_v<T>) {
        return {Kind::Whole, sizeof(T), std::is_signed_v<T>};
    } else if constexpr (shapes::isNamedEnum<T>) {
        return {Kind::Whole, sizeof(T), std::is_signed_v<std::underlying_type_t<T>>,
                []() -> const EnumNames& { return EnumNamesOf(T()); }};
    } else if constexpr (std::is_enum_v<T>) {
        return {Kind::Whole, sizeof(T), std::is_signed_v<std::underlying_type_t<T>>};
    } else if constexpr (std::is_same_v<T, float>) {
        return {Kind::Float};
    } else if constexpr (std::is_same_v<T, double>) {
        return {Kind::Double};
    } else if constexpr (std::is_same_v<T, std::string>) {
        return {Kind::Text};
    } else if constexpr (std::is_same_v<T, Json>) {
        return {Kind::Free};
    } else if constexpr (shapes::isRecord<T>) {
        JsonShape shape{Kind::Record};
        shape.members = []() -> const std::vector<JsonMember>& {
            return JsonMembersOf(static_cast<const T*>(nullptr));
        };
        return shape;
    } else {
        // If the compiler calls ContainerTraits incomplete here, T lacks its RECORD line.
        using Traits = shapes::ContainerTraits<T>;
        JsonShape shape{Traits::kind};
        shape.element = &jsonShape<typename Traits::Element>;
        shape.add = [](void* at, std::string_view key) { return Traits::Add(*static_cast<T*>(at), key); };
        shape.clear = [](void* at) { Traits::Clear(*static_cast<T*>(at)); };
        shape.each = [](const void* at, const JsonShape::Visit& visit) {
            Traits::Each(*static_cast<const T*>(at), visit);
        };
        return shape;
    }
}

}  // namespace engine
