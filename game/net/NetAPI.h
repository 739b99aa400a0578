#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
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

    // The server's clock as it was sent, in ms.
    static engine::Event<const std::string&>& Event_GetServerTime();

    // The name of the status that led to the latest rollback.
    static const std::string& ErrorText();
};
