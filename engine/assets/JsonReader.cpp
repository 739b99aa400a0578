#include <nlohmann/json.hpp>

#include "engine/assets/Json.h"
#include "engine/core/Format.h"

namespace engine {

const std::string* EnumNames::Find(int64_t value) const
{
    for (const auto& [name, number] : all) {
        if (number == value) return &name;
    }
    return nullptr;
}

std::optional<int64_t> EnumNames::Find(std::string_view name) const
{
    for (const auto& [known, number] : all) {
        if (known == name) return number;
    }
    return {};
}

std::string EnumNames::TakeName(std::string_view& names)
{
    size_t comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    names.remove_prefix(std::min(comma + 1, names.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    while (name.ends_with(' ')) name.remove_suffix(1);
    return std::string(name);
}

// Reads a JSON text straight into records: each value is written to its member as soon as the parser has read it. The
// functions with lower-case names are called by the parser, which prescribes their names.
class JsonReader {
public:
    JsonReader(const JsonShape& shape, void* to, const JsonProblem* problem) : problem(problem)
    {
        nextAt = to;
        nextShape = &shape;
    }

    bool null()
    {
        // A null leaves a value as it is if its type cannot be null. Only a text that is nothing but null is an error.
        if (!Next()) return true;
        if (shape->kind == JsonShape::Kind::Free) {
            *static_cast<Json*>(at) = Json();
        } else if (shape->kind == JsonShape::Kind::Maybe) {
            shape->clear(at);
        } else if (levels.empty()) {
            Wrong("null");
        }
        return true;
    }

    bool boolean(bool value)
    {
        if (!NextInsideOptional()) return true;
        if (shape->kind == JsonShape::Kind::Bool) {
            *static_cast<bool*>(at) = value;
        } else if (shape->kind == JsonShape::Kind::Free) {
            *static_cast<Json*>(at) = value;
        } else {
            Wrong("true or false");
        }
        return true;
    }

    bool number_integer(int64_t value)
    {
        if (NextInsideOptional()) Whole(value, value < 0);
        return true;
    }

    bool number_unsigned(uint64_t value)
    {
        if (NextInsideOptional()) Whole(int64_t(value), false);
        return true;
    }

    bool number_float(double value, const std::string&)
    {
        if (!NextInsideOptional()) return true;
        switch (shape->kind) {
            case JsonShape::Kind::Float:
                *static_cast<float*>(at) = float(value);
                break;
            case JsonShape::Kind::Double:
                *static_cast<double*>(at) = value;
                break;
            case JsonShape::Kind::Free:
                *static_cast<Json*>(at) = value;
                break;
            case JsonShape::Kind::Whole:
                // Up to about 9e15, a double holds each whole number exactly.
                if (std::abs(value) < 9e15 && value == std::trunc(value)) {
                    Whole(int64_t(value), value < 0);
                    break;
                }
                [[fallthrough]];
            default:
                Wrong("a fraction");
        }
        return true;
    }

    bool string(std::string& value)
    {
        if (!NextInsideOptional()) return true;
        if (shape->kind == JsonShape::Kind::Text) {
            *static_cast<std::string*>(at) = std::move(value);
        } else if (shape->kind == JsonShape::Kind::Free) {
            *static_cast<Json*>(at) = std::move(value);
        } else if (shape->names) {
            auto number = shape->names().Find(value);
            if (number) {
                std::memcpy(at, &*number, shape->bytes);
            } else {
                Wrong("the unknown name \"" + value + "\"");
            }
        } else {
            Wrong("a text");
        }
        return true;
    }

    bool start_object(size_t)
    {
        if (!NextInsideOptional()) return Enter(nullptr);
        if (shape->kind == JsonShape::Kind::Record) {
            Enter(shape);
            levels.back().recordMembers = &shape->members();
        } else if (shape->kind == JsonShape::Kind::Map) {
            shape->clear(at);
            Enter(shape);
        } else if (shape->kind == JsonShape::Kind::Free) {
            *static_cast<Json*>(at) = Json::Object();
            Enter(shape);
        } else {
            Wrong("an object");
            Enter(nullptr);
        }
        return true;
    }

    bool key(std::string& name)
    {
        Level& level = levels.back();
        nextAt = nullptr;
        if (!level.shape) return true;
        if (level.shape->kind == JsonShape::Kind::Map) {
            nextAt = level.shape->add(level.at, name);
            nextShape = level.shape->element;
        } else if (level.shape->kind == JsonShape::Kind::Free) {
            auto& members = std::get<std::vector<Json::Member>>(static_cast<Json*>(level.at)->value);
            auto& [memberName, member] = members.emplace_back();
            memberName = std::move(name);
            nextAt = &member;
            nextShape = level.shape;
        } else if (const JsonMember* member = FindMember(level, name)) {
            level.member = member;
            nextAt = static_cast<char*>(level.at) + member->offset;
            nextShape = member->shape;
        } else if (problem) {
            level.member = nullptr;
            (*problem)(Where(name), "unknown");
        }
        return true;
    }

    bool start_array(size_t)
    {
        if (!NextInsideOptional()) return Enter(nullptr);
        if (shape->kind == JsonShape::Kind::List) {
            shape->clear(at);
            Enter(shape);
        } else if (shape->kind == JsonShape::Kind::Record) {
            Enter(shape);
            levels.back().recordMembers = &shape->members();
        } else if (shape->kind == JsonShape::Kind::Free) {
            *static_cast<Json*>(at) = Json::Array();
            Enter(shape);
        } else {
            Wrong("a list");
            Enter(nullptr);
        }
        levels.back().isArray = true;
        return true;
    }

    bool end_object() { return Leave(); }
    bool end_array() { return Leave(); }
    bool binary(std::vector<uint8_t>&) { return false; }

    [[noreturn]] bool parse_error(size_t, const std::string&, const std::exception& error)
    {
        // Removes the label from "[json.exception.parse_error.101] parse error at line 1, column 2: ...".
        std::string_view what = error.what();
        size_t label = what.find("] ");
        throw JsonError(std::string(label == what.npos ? what : what.substr(label + 2)));
    }

    // Reads from a value that is parsed already instead of a text.
    void Feed(const Json& json)
    {
        switch (json.GetKind()) {
            case Json::Kind::Null:
                null();
                break;
            case Json::Kind::Bool:
                boolean(std::get<bool>(json.value));
                break;
            case Json::Kind::Int:
                number_integer(std::get<int64_t>(json.value));
                break;
            case Json::Kind::Number:
                number_float(std::get<double>(json.value), {});
                break;
            case Json::Kind::Text: {
                std::string text = std::get<std::string>(json.value);
                string(text);
                break;
            }
            case Json::Kind::Array:
                start_array(0);
                for (const Json& element : json.Elements()) Feed(element);
                end_array();
                break;
            case Json::Kind::Object:
                start_object(0);
                for (const auto& [name, member] : json.Members()) {
                    std::string copy = name;
                    key(copy);
                    Feed(member);
                }
                end_object();
                break;
        }
    }

private:
    // An object or array whose content is being read. Without a shape the content is skipped.
    struct Level {
        void* at;
        const JsonShape* shape;
        const std::vector<JsonMember>* recordMembers = nullptr;
        const JsonMember* member = nullptr;  // the member whose value is being read
        size_t next = 0;                     // the member expected next, or the number of elements so far
        bool isArray = false;
    };

    // Sets `at` and `shape` for the next value. False when there is no place for the value, so that it is skipped.
    bool Next()
    {
        if (!levels.empty() && levels.back().isArray) {
            Level& level = levels.back();
            size_t index = level.next++;
            nextAt = nullptr;
            if (level.shape && level.shape->kind == JsonShape::Kind::Free) {
                nextAt = &std::get<std::vector<Json>>(static_cast<Json*>(level.at)->value).emplace_back();
                nextShape = level.shape;
            } else if (level.recordMembers) {
                if (index < level.recordMembers->size()) {
                    const JsonMember& member = (*level.recordMembers)[index];
                    nextAt = static_cast<char*>(level.at) + member.offset;
                    nextShape = member.shape;
                } else if (problem) {
                    (*problem)(Where(), "the record has fewer members");
                }
            } else if (level.shape) {
                nextAt = level.shape->add(level.at, {});
                nextShape = level.shape->element;
            }
        }
        at = nextAt;
        shape = nextShape;
        return at != nullptr;
    }

    // Like Next, for values other than null: also creates the value inside an optional or shared_ptr.
    bool NextInsideOptional()
    {
        if (!Next()) return false;
        while (shape->kind == JsonShape::Kind::Maybe) {
            at = shape->add(at, {});
            shape = shape->element;
        }
        return true;
    }

    bool Enter(const JsonShape* entered)
    {
        // The game's own data is never nested so deeply, and a text from outside must not exhaust the stack.
        if (levels.size() >= 200) throw JsonError("nested too deeply");
        levels.push_back({at, entered});
        return true;
    }

    bool Leave()
    {
        levels.pop_back();
        return true;
    }

    // Begins behind the member that was found last, because a text mostly has its members in the order of the record.
    static const JsonMember* FindMember(Level& level, const std::string& name)
    {
        const auto& members = *level.recordMembers;
        for (size_t i = 0; i < members.size(); i++) {
            size_t index = (level.next + i) % members.size();
            if (members[index].name != name) continue;
            level.next = index + 1;
            return &members[index];
        }
        return nullptr;
    }

    // When `negative` is false, the bits of `value` are those of a uint64_t.
    void Whole(int64_t value, bool negative)
    {
        switch (shape->kind) {
            case JsonShape::Kind::Float:
                *static_cast<float*>(at) = negative ? float(value) : float(uint64_t(value));
                return;
            case JsonShape::Kind::Double:
                *static_cast<double*>(at) = negative ? double(value) : double(uint64_t(value));
                return;
            case JsonShape::Kind::Free:
                *static_cast<Json*>(at) = value;
                return;
            case JsonShape::Kind::Whole:
                break;
            default:
                return Wrong("a number");
        }
        // `bits` does not count the sign. All higher bits must be 0, or 1 in a negative number.
        int bits = 8 * shape->bytes - (shape->isSigned ? 1 : 0);
        bool fits = negative ? shape->isSigned && value >> bits == -1 : bits >= 64 || uint64_t(value) >> bits == 0;
        if (!fits) return Wrong("a number out of range");
        std::memcpy(at, &value, shape->bytes);
    }

    // The path of the value that is being read, such as "[3].loot.price".
    std::string Where(std::string_view last = {}) const
    {
        std::string where;
        auto add = [&where](std::string_view name) {
            if (!where.empty()) where += '.';
            where += name;
        };
        for (const Level& level : levels) {
            if (level.isArray) where += "[" + std::to_string(level.next - 1) + "]";
            if (level.member) add(level.member->name);
        }
        if (!last.empty()) add(last);
        return where;
    }

    // Reports to `problem` that the value is of the wrong type, or throws if there is no `problem`.
    void Wrong(std::string_view found)
    {
        std::string where = Where();
        std::string what = Format("{0} where {1} belongs", found, Expected(*shape));
        if (!problem) throw JsonError(where.empty() ? what : where + ": " + what);
        (*problem)(where, what);
    }

    static std::string_view Expected(const JsonShape& shape)
    {
        switch (shape.kind) {
            case JsonShape::Kind::Bool:
                return "true or false";
            case JsonShape::Kind::Whole:
                return shape.names ? "a name" : "a whole number";
            case JsonShape::Kind::Float:
            case JsonShape::Kind::Double:
                return "a number";
            case JsonShape::Kind::Text:
                return "a text";
            case JsonShape::Kind::List:
                return "a list";
            default:
                return "an object";
        }
    }

    const JsonProblem* problem;
    std::vector<Level> levels;
    void* nextAt;  // where the next value goes; null when it is skipped
    const JsonShape* nextShape;
    void* at = nullptr;  // where the value that is being read goes
    const JsonShape* shape = nullptr;
};

void ReadJson(std::string_view text, const JsonShape& shape, void* to, const JsonProblem* problem)
{
    JsonReader reader(shape, to, problem);
    nlohmann::json::sax_parse(text.begin(), text.end(), &reader);
}

void ReadJson(const Json& json, const JsonShape& shape, void* to) { JsonReader(shape, to, nullptr).Feed(json); }

}  // namespace engine
