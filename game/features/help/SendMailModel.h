#pragma once
#include <functional>
#include <string>

// Sends letters from the player to the game's support, by way of the web server.
class SendMailModel {
public:
    struct Letter {
        std::string title, content;
        std::string contact;  // how the support can reach the player, in the player's own words
    };
    // `answered` runs once, and is told whether the server has received the letter. If the request cannot even be sent,
    // this happens before Send returns.
    static void Send(const Letter& letter, std::function<void(bool hasArrived)> answered);
};
