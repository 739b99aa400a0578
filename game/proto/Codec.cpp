#include "game/proto/Codec.h"

#include <google/protobuf/any.pb.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/unknown_field_set.h>

#include "engine/assets/Bytes.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"

using google::protobuf::Descriptor;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;
using google::protobuf::UnknownField;
using google::protobuf::UnknownFieldSet;
using google::protobuf::io::CodedInputStream;

namespace {

constexpr int MaxNesting = 64;

bool ParseStrictly(std::string_view bytes, Message& message)
{
#if GOOGLE_PROTOBUF_VERSION < 4022000
    // Stops protobuf from writing a line to the console for every text that is not UTF-8.
    static const auto quiet = google::protobuf::SetLogHandler(nullptr);
    (void)quiet;
#endif
    CodedInputStream in(reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
    in.SetRecursionLimit(MaxNesting);
    return message.ParseFromCodedStream(&in) && in.ConsumedEntireMessage();
}

// Moves the bytes out of a field. Newer versions of protobuf can only copy them.
std::string TakeBytes(auto& field)
{
    if constexpr (requires { field.mutable_length_delimited(); }) {
        return std::exchange(*field.mutable_length_delimited(), {});
    } else {
        std::string bytes(field.length_delimited());
        field.set_length_delimited(std::string());
        return bytes;
    }
}

// Replaces malformed characters in the texts of an encoded message. Returns false if the message has other errors.
bool MendTexts(std::string& bytes, const Descriptor* type, int depth = 0)
{
    UnknownFieldSet fields;  // accepts any bytes as texts
    // Frees the bytes, because otherwise each level of nesting would keep a copy.
    if (depth > MaxNesting || !fields.ParseFromString(std::exchange(bytes, {}))) return false;
    for (int i = 0; i < fields.field_count(); ++i) {
        UnknownField& value = *fields.mutable_field(i);
        const FieldDescriptor* field = type->FindFieldByNumber(value.number());
        if (!field || value.type() != UnknownField::TYPE_LENGTH_DELIMITED) continue;
        std::string content = TakeBytes(value);
        if (field->type() == FieldDescriptor::TYPE_STRING) {
            content = engine::text::Clean(content);
        } else if (field->type() == FieldDescriptor::TYPE_MESSAGE) {
            if (!MendTexts(content, field->message_type(), depth + 1)) return false;
        }
        value.set_length_delimited(std::move(content));
    }
    return fields.SerializeToString(&bytes);
}

class JsonWriter {
public:
    JsonWriter(Codec::Json form, size_t maxBytes) : form(form), maxBytes(maxBytes) {}

    void Record(const Message& message)
    {
        const Descriptor* type = message.GetDescriptor();
        if (form == Codec::Json::Diagnostic && type == google::protobuf::Any::descriptor()) {
            return Wrapped(static_cast<const google::protobuf::Any&>(message));
        }
        out += '{';
        const char* comma = "";
        for (int i = 0; i < type->field_count() && out.size() < maxBytes; ++i) {
            const FieldDescriptor* field = type->field(i);
            if (!Shown(message, field)) continue;
            out += std::exchange(comma, ",");
            Text(Name(field));
            out += ':';
            Field(message, field);
        }
        out += '}';
    }

    std::string out;

private:
    bool Shown(const Message& message, const FieldDescriptor* field) const
    {
        const Reflection& fields = *message.GetReflection();
        switch (form) {
            case Codec::Json::Diagnostic:
                return field->is_repeated() ? fields.FieldSize(message, field) > 0 : fields.HasField(message, field);
            case Codec::Json::Log: {
                // The log leaves out what gives access to an account, what identifies the player, and what players
                // write. Bytes are packed records, which may hold any of this.
                static constexpr std::string_view secrets[] = {
                    "password", "platform_uid",   "transfer_code", "birthdate", "imei",
                    "oaid",     "mail_address",   "msg_buf",       "send_msg",  "chat_msg",
                    "receipt",  "ticket_message", "open_id",       "notice"};
                std::string name = engine::text::Lower(field->name());
                bool isSecret = std::ranges::count(secrets, name) || field->type() == FieldDescriptor::TYPE_BYTES ||
                                (name == "platform" && field->type() == FieldDescriptor::TYPE_STRING);
                return !isSecret && field->containing_type()->name() != "Id_card_cert_event";
            }
            default:
                return true;
        }
    }

    std::string Name(const FieldDescriptor* field) const
    {
        std::string name(field->json_name());
        if (form == Codec::Json::Log) name[0] = char(std::toupper(name[0]));
        if (form == Codec::Json::Plain) name[0] = char(std::tolower(name[0]));
        return name;
    }

    void Field(const Message& message, const FieldDescriptor* field)
    {
        const Reflection& fields = *message.GetReflection();
        if (!field->is_repeated()) {
            bool isAbsent = field->message_type() && !fields.HasField(message, field);
            if (!isAbsent) return Value(message, field, -1);
            out += "null";
            return;
        }
        out += '[';
        for (int i = 0; i < fields.FieldSize(message, field) && out.size() < maxBytes; ++i) {
            if (i) out += ',';
            Value(message, field, i);
        }
        out += ']';
    }

    // Writes the entry of a list at this index, or with -1 the value of a single field.
    void Value(const Message& message, const FieldDescriptor* field, int index)
    {
        const Reflection& fields = *message.GetReflection();
        auto get = [&](auto single, auto entry) {
            return index < 0 ? (fields.*single)(message, field) : (fields.*entry)(message, field, index);
        };
        switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                out += std::to_string(get(&Reflection::GetInt32, &Reflection::GetRepeatedInt32));
                break;
            case FieldDescriptor::CPPTYPE_UINT32:
                out += std::to_string(get(&Reflection::GetUInt32, &Reflection::GetRepeatedUInt32));
                break;
            case FieldDescriptor::CPPTYPE_INT64:
                Long(std::to_string(get(&Reflection::GetInt64, &Reflection::GetRepeatedInt64)));
                break;
            case FieldDescriptor::CPPTYPE_UINT64:
                Long(std::to_string(get(&Reflection::GetUInt64, &Reflection::GetRepeatedUInt64)));
                break;
            case FieldDescriptor::CPPTYPE_FLOAT:
                Real(get(&Reflection::GetFloat, &Reflection::GetRepeatedFloat));
                break;
            case FieldDescriptor::CPPTYPE_BOOL:
                out += get(&Reflection::GetBool, &Reflection::GetRepeatedBool) ? "true" : "false";
                break;
            case FieldDescriptor::CPPTYPE_ENUM:
                Enumerator(field->enum_type(), get(&Reflection::GetEnumValue, &Reflection::GetRepeatedEnumValue));
                break;
            case FieldDescriptor::CPPTYPE_MESSAGE:
                Record(index < 0 ? fields.GetMessage(message, field)
                                 : fields.GetRepeatedMessage(message, field, index));
                break;
            default:
                Text(get(&Reflection::GetString, &Reflection::GetRepeatedString));
        }
    }

    // Protobuf's own JSON has numbers of 64 bits in quotes.
    void Long(const std::string& digits) { out += form == Codec::Json::Diagnostic ? '"' + digits + '"' : digits; }

    void Real(float value)
    {
        if (std::isfinite(value)) {
            out += engine::ToText(value);
        } else {
            Text(engine::ToText(value));  // JSON has no such number
        }
    }

    void Enumerator(const EnumDescriptor* type, int32_t number)
    {
        const auto* named = type->FindValueByNumber(number);
        if (form == Codec::Json::Log) return Text(Codec::ShortName(type, number));
        if (form == Codec::Json::Plain || !named) {
            out += std::to_string(number);
        } else {
            Text(named->name());
        }
    }

    void Wrapped(const google::protobuf::Any& any)
    {
        out += R"({"@type":)";
        Text(any.type_url());
        out += R"(,"@value":)";
        Text(engine::ToBase64(any.value()));
        out += '}';
    }

    void Text(std::string_view text)
    {
        out += '"';
        for (char c : text) {
            if (c == '"' || c == '\\') {
                out += {'\\', c};
            } else if (uint8_t(c) < 0x20) {
                out += engine::Format("\\u{0:X4}", int(c));
            } else {
                out += c;
            }
        }
        out += '"';
    }

    const Codec::Json form;
    const size_t maxBytes;
};

}  // namespace

bool Codec::ParseInto(std::string_view bytes, Message& message)
{
    if (ParseStrictly(bytes, message)) return true;
    std::string mended(bytes);
    if (MendTexts(mended, message.GetDescriptor()) && ParseStrictly(mended, message)) return true;
    message.Clear();
    return false;
}

std::string Codec::Encode(const Message& message) { return message.SerializeAsString(); }

std::string Codec::ToJson(const Message& message, Json form, size_t maxBytes)
{
    JsonWriter writer(form, maxBytes);
    writer.Record(message);
    return writer.out;
}

std::string Codec::ShortName(const EnumDescriptor* type, int32_t number)
{
    const auto* value = type->FindValueByNumber(number);
    if (!value) return std::to_string(number);

    // Drop the enumeration's own name from the front, whatever its case and underscores.
    const std::string_view full = value->name();
    size_t at = 0;
    for (char wanted : type->name()) {
        if (wanted == '_') continue;
        while (at < full.size() && full[at] == '_') ++at;
        if (at == full.size() || std::toupper(full[at]) != std::toupper(wanted)) {
            at = 0;
            break;
        }
        ++at;
    }
    while (at < full.size() && full[at] == '_') ++at;
    if (at == full.size()) at = 0;

    std::string name;
    if (std::isdigit(full[at])) name += '_';
    // A letter that follows another letter becomes lower case.
    for (char before = '_'; at < full.size(); before = full[at++]) {
        if (full[at] != '_') name += char(std::isalpha(before) ? std::tolower(full[at]) : std::toupper(full[at]));
    }
    return name;
}

std::optional<int32_t> Codec::NumberOf(const EnumDescriptor* type, std::string_view shortName)
{
    for (int i = 0; i < type->value_count(); ++i) {
        int32_t number = type->value(i)->number();
        if (ShortName(type, number) == shortName) return number;
    }
    return engine::text::ToInt(shortName);
}
