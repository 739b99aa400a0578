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

    // Returns nullopt for malformed bytes and for records nested more than 64 deep. Malformed characters in texts, such
    // as a name cut in the middle, become U+FFFD. May be called on any thread.
    template <class T>
    static std::optional<T> Parse(std::string_view bytes)
    {
        std::optional<T> message(std::in_place);
        if (!ParseInto(bytes, *message)) message.reset();
        return message;
    }
    static bool ParseInto(std::string_view bytes, Message& message);

    // The record inside an Any. The caller knows its type T from the message around it; the type named in the Any is
    // ignored.
    template <class T, class Any = google::protobuf::Any>
    static std::optional<T> Payload(const Any& any)
    {
        return Parse<T>(any.value());
    }

    static std::string Encode(const Message& message);

    enum class Json {
        Diagnostic,  // fields that differ from their default, the schema's names of enumerators
        Log,         // every field, FieldsNamedLikeThis, short names of enumerators; without passwords and identities
        Plain,       // every field, fieldsNamedLikeThis, enumerators as numbers
    };
    // Leaves out the rest once the text has `maxBytes` bytes.
    static std::string ToJson(const Message& message, Json form, size_t maxBytes = SIZE_MAX);

    // The short name of GAME_COMMON_STATUS_LESS_MONEY of Game_common_status is "LessMoney"; that of a number without a
    // name is its digits. NumberOf reads both.
    static std::string ShortName(const EnumDescriptor* type, int32_t number);
    static std::optional<int32_t> NumberOf(const EnumDescriptor* type, std::string_view shortName);

    template <class E>
    static std::string ShortName(E value)
    {
        return ShortName(google::protobuf::GetEnumDescriptor<E>(), value);
    }
};
