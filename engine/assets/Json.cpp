#include "engine/assets/Json.h"

#include <charconv>
#include <cmath>

#include "engine/core/Text.h"

namespace engine {

Json Json::Array(std::vector<Json> elements)
{
    Json json;
    json.value = std::move(elements);
    return json;
}

Json Json::Object(std::vector<Member> members)
{
    Json json;
    json.value = std::move(members);
    return json;
}

Json Json::Parse(std::string_view text) { return FromJson<Json>(text); }

std::optional<Json> Json::TryParse(std::string_view text)
{
    try {
        return Parse(text);
    } catch (const JsonError&) {
        return {};
    }
}

std::string Json::ToText() const { return ToJson(*this); }

const std::vector<Json>& Json::Elements() const
{
    static const std::vector<Json> none;
    auto* elements = std::get_if<std::vector<Json>>(&value);
    return elements ? *elements : none;
}

const std::vector<Json::Member>& Json::Members() const
{
    static const std::vector<Member> none;
    auto* members = std::get_if<std::vector<Member>>(&value);
    return members ? *members : none;
}

const Json* Json::Find(std::string_view key) const
{
    const auto& members = Members();
    for (size_t i = members.size(); i-- > 0;) {
        if (members[i].first == key) return &members[i].second;
    }
    return nullptr;
}

const Json& Json::At(std::string_view key) const
{
    if (const Json* found = Find(key)) return *found;
    throw JsonError("\"" + std::string(key) + "\" is missing");
}

const Json& Json::At(size_t index) const
{
    const auto& elements = Elements();
    if (index < elements.size()) return elements[index];
    throw JsonError("[" + std::to_string(index) + "] is missing");
}

Json& Json::operator[](std::string_view key)
{
    if (IsNull()) value = std::vector<Member>();
    auto* members = std::get_if<std::vector<Member>>(&value);
    if (!members) throw JsonError("\"" + std::string(key) + "\" cannot be read from a value that is no object");
    if (const Json* found = Find(key)) return const_cast<Json&>(*found);
    auto& [name, member] = members->emplace_back();
    name = key;
    return member;
}

void Json::Add(Json element)
{
    if (IsNull()) value = std::vector<Json>();
    auto* elements = std::get_if<std::vector<Json>>(&value);
    if (!elements) throw JsonError("an element cannot be added to a value that is no array");
    elements->push_back(std::move(element));
}

void Json::Remove(std::string_view key)
{
    if (auto* members = std::get_if<std::vector<Member>>(&value)) {
        std::erase_if(*members, [key](const Member& member) { return member.first == key; });
    }
}

namespace {

class Writer {
public:
    explicit Writer(JsonStyle style) : style(style) {}

    void Value(const JsonShape& shape, const void* from)
    {
        switch (shape.kind) {
            case JsonShape::Kind::Bool:
                text += *static_cast<const bool*>(from) ? "true" : "false";
                break;
            case JsonShape::Kind::Whole:
                Whole(shape, from);
                break;
            case JsonShape::Kind::Float:
                Number(*static_cast<const float*>(from));
                break;
            case JsonShape::Kind::Double:
                Number(*static_cast<const double*>(from));
                break;
            case JsonShape::Kind::Text:
                Text(*static_cast<const std::string*>(from));
                break;
            case JsonShape::Kind::Free:
                Free(*static_cast<const Json*>(from));
                break;
            case JsonShape::Kind::Record:
                Record(shape, from);
                break;
            case JsonShape::Kind::List:
                List(shape, from);
                break;
            case JsonShape::Kind::Map:
                Map(shape, from);
                break;
            case JsonShape::Kind::Maybe:
                Maybe(shape, from);
                break;
        }
    }

    std::string text;

private:
    void Whole(const JsonShape& shape, const void* from)
    {
        uint64_t bits = 0;
        std::memcpy(&bits, from, shape.bytes);
        if (shape.isSigned) {
            int unused = 64 - 8 * shape.bytes;
            bits = uint64_t(int64_t(bits << unused) >> unused);  // extends the sign to 64 bits
        }
        if (shape.names && !style.enumNumbers) {
            if (const std::string* name = shape.names().Find(int64_t(bits))) return Text(*name);
        }
        if (shape.isSigned) {
            Digits(int64_t(bits));
        } else {
            Digits(bits);
        }
    }

    template <class T>
    void Digits(T number)
    {
        char digits[32];
        text.append(digits, std::to_chars(digits, digits + sizeof(digits), number).ptr);
    }

    template <class T>
    void Number(T number)
    {
        // JSON cannot express infinity and NaN.
        if (std::isfinite(number)) {
            Digits(number);
        } else {
            text += "null";
        }
    }

    void Text(std::string_view value)
    {
        bool plain = true;
        for (unsigned char c : value) plain &= c < 0x80;
        // A single byte that is no valid UTF-8 would make the whole JSON text unreadable.
        std::string clean;
        if (!plain) value = clean = text::Clean(value);

        text += '"';
        for (char c : value) {
            switch (c) {
                case '"':
                    text += "\\\"";
                    break;
                case '\\':
                    text += "\\\\";
                    break;
                case '\n':
                    text += "\\n";
                    break;
                case '\r':
                    text += "\\r";
                    break;
                case '\t':
                    text += "\\t";
                    break;
                default:
                    if (uint8_t(c) < 0x20) {
                        text += "\\u00";
                        text += "01"[c >> 4];
                        text += "0123456789abcdef"[c & 15];
                    } else {
                        text += c;
                    }
            }
        }
        text += '"';
    }

    void Name(std::string_view name)
    {
        Text(name);
        text += ':';
    }

    void Comma(bool& first)
    {
        if (!first) text += ',';
        first = false;
    }

    void Record(const JsonShape& shape, const void* from)
    {
        bool first = true;
        text += '{';
        for (const JsonMember& member : shape.members()) {
            Comma(first);
            if (style.lowerFirst && member.name[0] >= 'A' && member.name[0] <= 'Z') {
                Name(char(member.name[0] - 'A' + 'a') + member.name.substr(1));
            } else {
                Name(member.name);
            }
            Value(*member.shape, static_cast<const char*>(from) + member.offset);
        }
        text += '}';
    }

    void List(const JsonShape& shape, const void* from)
    {
        bool first = true;
        text += '[';
        shape.each(from, [&](std::string_view, const void* element) {
            Comma(first);
            Value(*shape.element, element);
        });
        text += ']';
    }

    void Map(const JsonShape& shape, const void* from)
    {
        bool first = true;
        text += '{';
        shape.each(from, [&](std::string_view key, const void* element) {
            Comma(first);
            Name(key);
            Value(*shape.element, element);
        });
        text += '}';
    }

    void Maybe(const JsonShape& shape, const void* from)
    {
        size_t before = text.size();
        shape.each(from, [&](std::string_view, const void* element) { Value(*shape.element, element); });
        if (text.size() == before) text += "null";
    }

    void Free(const Json& json)
    {
        bool first = true;
        switch (json.GetKind()) {
            case Json::Kind::Null:
                text += "null";
                break;
            case Json::Kind::Bool:
                text += json.As<bool>() ? "true" : "false";
                break;
            case Json::Kind::Int:
                Digits(json.As<int64_t>());
                break;
            case Json::Kind::Number:
                Number(json.As<double>());
                break;
            case Json::Kind::Text:
                Text(json.As<std::string>());
                break;
            case Json::Kind::Array:
                text += '[';
                for (const Json& element : json.Elements()) {
                    Comma(first);
                    Free(element);
                }
                text += ']';
                break;
            case Json::Kind::Object:
                text += '{';
                for (const auto& [name, member] : json.Members()) {
                    Comma(first);
                    Name(name);
                    Free(member);
                }
                text += '}';
                break;
        }
    }

    JsonStyle style;
};

}  // namespace

std::string WriteJson(const JsonShape& shape, const void* from, JsonStyle style)
{
    Writer writer(style);
    writer.Value(shape, from);
    return std::move(writer.text);
}

}  // namespace engine
