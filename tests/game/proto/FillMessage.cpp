#include "tests/game/proto/FillMessage.h"

#include <network.pb.h>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

std::unique_ptr<Message> NewMessage(const google::protobuf::Descriptor* type)
{
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
}

void FillMessage(Message& message, int levels)
{
    const auto* type = message.GetDescriptor();
    const auto& fields = *message.GetReflection();
    for (int i = 0; i < type->field_count(); ++i) {
        const FieldDescriptor* field = type->field(i);
        for (int copy = 1; copy <= (field->is_repeated() ? 3 : 1); ++copy) {
            int value = 1000 * copy + field->number();
            auto put = [&](auto set, auto add, auto what) {
                field->is_repeated() ? (fields.*add)(&message, field, what) : (fields.*set)(&message, field, what);
            };
            using R = google::protobuf::Reflection;
            switch (field->cpp_type()) {
                case FieldDescriptor::CPPTYPE_INT32:
                    put(&R::SetInt32, &R::AddInt32, -value);
                    break;
                case FieldDescriptor::CPPTYPE_INT64:
                    put(&R::SetInt64, &R::AddInt64, -value * 10'000'000'000);
                    break;
                case FieldDescriptor::CPPTYPE_UINT32:
                    put(&R::SetUInt32, &R::AddUInt32, 4'000'000'000u + value);
                    break;
                case FieldDescriptor::CPPTYPE_UINT64:
                    put(&R::SetUInt64, &R::AddUInt64, value * 10'000'000'000u);
                    break;
                case FieldDescriptor::CPPTYPE_FLOAT:
                    put(&R::SetFloat, &R::AddFloat, float(value) + 0.5f);
                    break;
                case FieldDescriptor::CPPTYPE_BOOL:
                    put(&R::SetBool, &R::AddBool, true);
                    break;
                case FieldDescriptor::CPPTYPE_ENUM:
                    put(&R::SetEnumValue, &R::AddEnumValue, value);
                    break;
                case FieldDescriptor::CPPTYPE_MESSAGE:
                    if (levels == 0) break;
                    FillMessage(field->is_repeated() ? *fields.AddMessage(&message, field)
                                                     : *fields.MutableMessage(&message, field),
                                levels - 1);
                    break;
                default: {
                    const std::string text = "值" + std::to_string(value);
                    field->is_repeated() ? fields.AddString(&message, field, text)
                                         : fields.SetString(&message, field, text);
                }
            }
        }
    }
}
