#pragma once
#include <functional>
#include <memory>
#include <string>

#include "game/net/MsgTool.h"

namespace google::protobuf {
class Message;
}

// A message from the server after NetAPI::Parse.
struct ReceivedMessage {
    MsgData frame;  // its body is cleared once parsed into `message`
    // The parsed body; null if it is missing, malformed or plain text.
    std::shared_ptr<const google::protobuf::Message> message;
    // The server's error status if the game must be loaded again because of this refusal; otherwise empty.
    std::string reloadReason;
    bool isUnknown = false;     // no ReplyRule knows this kind of message
    bool isUnreadable = false;  // the body is missing or malformed
};

// Understands messages from the server: their types, whether they mean success, and the errors that end the connection.
class NetAPI {
public:
    // May be called on any thread.
    static ReceivedMessage Parse(MsgData frame);
    // Called on the main thread, before the callbacks that wait for the message.
    static void OnReceiveData(const ReceivedMessage& received);

    static void RequestTimeStamp(std::function<void()> callback);  // calls back once the clock of TimerMgr is set
    static void TakeServerTime(const std::string& timestamp);      // a text of milliseconds since 1970

    // The name of the status that led to the latest rollback.
    static const std::string& ErrorText();
};
