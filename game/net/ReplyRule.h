#pragma once
#include <cstdint>
#include <string>

namespace google::protobuf {
class Message;
}

// How one kind of message from the server is read: as which type, and whether it means success.
struct ReplyRule {
    using Message = google::protobuf::Message;
    struct Verdict {
        bool isSucceed = false;
        // The status by which the server turns down what has already happened here. The game has to be loaded anew.
        std::string rejected;
    };

    int32_t cmd;
    const Message* type;  // one without content; null where no body is read
    Verdict (*judge)(const Message* reply);

    static const ReplyRule* Find(int32_t cmd);
};
