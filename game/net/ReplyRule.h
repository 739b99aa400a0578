#pragma once
#include <cstdint>
#include <string>

namespace google::protobuf {
class Message;
}

// How one kind of message from the server is read: the type of its body, and how to tell whether it means success.
struct ReplyRule {
    using Message = google::protobuf::Message;
    struct Verdict {
        bool isSucceed = false;
        // If set, the server's error status for a refusal after which the game must be loaded again.
        std::string reloadReason;
    };

    int32_t cmd;
    const Message* type;  // an empty message of the body's type; null if the body is not parsed
    Verdict (*judge)(const Message* reply);

    static const ReplyRule* Find(int32_t cmd);
};
