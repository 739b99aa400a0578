#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

// Thrown for text that is no JSON, a missing key and a value of the wrong type. The message says where.
struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

// Any JSON value. The members of an object keep their order; of two with the same name the later one counts. Where the
// structure of the JSON is known, a record (see Record.h) is faster and takes less code.
class Json {
public:
    using Member = std::pair<std::string, Json>;
    enum class Kind { Null, Bool, Int, Number, Text, Array, Object };

    Json() = default;
    Json(std::nullptr_t) {}
    Json(bool value) : value(value) {}
    template <std::integral T>
    Json(T value) : value(int64_t(value))
    {
    }
    template <std::floating_point T>
    Json(T value) : value(double(value))
    {
    }
    Json(const char* text) : value(std::string(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(std::string text) : value(std::move(text)) {}
    static Json Array(std::vector<Json> elements = {});
    static Json Object(std::vector<Member> members = {});

    static Json Parse(std::string_view text);                    // throws JsonError
    static std::optional<Json> TryParse(std::string_view text);  // nullopt if the text is not JSON
    std::string ToText() const;

    Kind GetKind() const { return Kind(value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }

    // The value as a T: a number, a text, a record or a list of them. Throws JsonError when it is of another type.
    template <class T>
    T As() const;

    // The value of a member. When the member is missing, Get returns `otherwise`, or throws without one.
    template <class T>
    T Get(std::string_view key) const
    {
        return At(key).template As<T>();
    }
    template <class T>
    T Get(std::string_view key, T otherwise) const
    {
        const Json* found = Find(key);
        return found ? found->As<T>() : otherwise;
    }

    const Json* Find(std::string_view key) const;  // null when missing, or when this is no object
    const Json& At(std::string_view key) const;
    const Json& At(size_t index) const;
    size_t Size() const { return Elements().size() + Members().size(); }
    const std::vector<Json>& Elements() const;   // empty for all but arrays
    const std::vector<Member>& Members() const;  // empty for all but objects

    // Both work on null too: operator[] turns it into an object, Add into an array. operator[] adds a missing member.
    Json& operator[](std::string_view key);
    void Add(Json element);
    void Remove(std::string_view key);

    bool operator==(const Json&) const = default;

private:
    friend class JsonReader;
    // The types have the order of Kind.
    std::variant<std::monostate, bool, int64_t, double, std::string, std::vector<Json>, std::vector<Member>> value;
};

}  // namespace engine

#include "engine/assets/Record.h"  // defines As, and needs the class Json
