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
        // If set, the status by which the server refuses a change that has already happened here. The game then has to
        // be loaded anew.
        std::string rejected;
    };

    int32_t cmd;
    const Message* type;  // an empty message of the body's type; null where no body is read
    Verdict (*judge)(const Message* reply);

    static const ReplyRule* Find(int32_t cmd);
};
