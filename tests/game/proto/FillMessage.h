#pragma once
#include <memory>

namespace google::protobuf {
class Descriptor;
class Message;
}  // namespace google::protobuf

std::unique_ptr<google::protobuf::Message> NewMessage(const google::protobuf::Descriptor* type);

// Gives every field a different value, including those of nested messages and lists.
void FillMessage(google::protobuf::Message& message, int levels = 4);
