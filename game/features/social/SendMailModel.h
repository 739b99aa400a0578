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
    // answered runs once, with whether the letter has arrived: inside the call when it could not be sent at all.
    static void Send(const Letter& letter, std::function<void(bool hasArrived)> answered);
};
