#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace google::protobuf {
class Any;
class EnumDescriptor;
class Message;
template <class E>
const EnumDescriptor* GetEnumDescriptor();
}  // namespace google::protobuf

// Turns the server's messages into bytes and texts, and back.
class Codec {
public:
    using Message = google::protobuf::Message;
    using EnumDescriptor = google::protobuf::EnumDescriptor;

    // Texts may hold broken characters (a name cut in the middle), which become U+FFFD. Records nested more than 64
    // deep and malformed bytes give no message. Safe on every thread.
    template <class T>
    static std::optional<T> Parse(std::string_view bytes)
    {
        std::optional<T> message(std::in_place);
        if (!ParseInto(bytes, *message)) message.reset();
        return message;
    }
    static bool ParseInto(std::string_view bytes, Message& message);

    // The record carried by an Any. Which one it is, the message around it tells; the type that it names counts for
    // nothing.
    template <class T, class Any = google::protobuf::Any>
    static std::optional<T> Payload(const Any& any)
    {
        return Parse<T>(any.value());
    }

    static std::string Encode(const Message& message);

    enum class Json {
        Diagnostic,  // what differs from its default, by the schema's names
        Log,         // every field, FieldsNamedLikeThis, short names of enumerators; without passwords and identities
        Plain,       // every field, fieldsNamedLikeThis, enumerators as numbers
    };
    static std::string ToJson(const Message& message, Json form);

    // GAME_COMMON_STATUS_LESS_MONEY of Game_common_status is "LessMoney" for short. A number without a name gives its
    // digits, which are read back too.
    static std::string ShortName(const EnumDescriptor* type, int32_t number);
    static std::optional<int32_t> NumberOf(const EnumDescriptor* type, std::string_view shortName);

    template <class E>
    static std::string ShortName(E value)
    {
        return ShortName(google::protobuf::GetEnumDescriptor<E>(), value);
    }
};
