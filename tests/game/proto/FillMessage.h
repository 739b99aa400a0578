#pragma once
#include <memory>

namespace google::protobuf {
class Descriptor;
class Message;
}  // namespace google::protobuf

std::unique_ptr<google::protobuf::Message> NewMessage(const google::protobuf::Descriptor* type);

// Gives every field a value of its own, records and lists included.
void FillMessage(google::protobuf::Message& message, int levels = 4);
