#pragma once
#include <functional>
#include <memory>
#include <string>

#include "game/net/MsgTool.h"

namespace google::protobuf {
class Message;
}

// A frame from the server, understood as far as that goes without the game.
struct ReceivedMessage {
    MsgData frame;  // with isSucceed set, and a body only where there is no message
    std::shared_ptr<const google::protobuf::Message> message;
    std::string rejected;  // the status by which the server turns down what has already happened here
    bool isUnknown = false;
    bool isUnreadable = false;
};

// What messages from the server mean to the client: their types, their success, and what follows from them at once.
class NetAPI {
public:
    // On any thread.
    static ReceivedMessage Parse(MsgData frame);
    // On the main thread, before anyone gets the message.
    static void OnReceiveData(const ReceivedMessage& received);

    static void RequestTimeStamp(std::function<void()> callback);  // called once the clock of TimerMgr is set
    static void TakeServerTime(const std::string& timestamp);      // as it was sent, in ms

    // The name of the status that led to the latest rollback.
    static const std::string& ErrorText();
};
