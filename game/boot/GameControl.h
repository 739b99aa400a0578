#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Asks the web server whether the game is open, whether this version may still play, and on which servers. This is the
// first request of every start and of every reconnection.
class GameControl {
public:
    static void RequestGameControl();
    // For reconnecting: at once after a quiet minute, otherwise after a pause that grows with each attempt.
    static void RequestAgainSoon();
    static void CancelReqeustGameControl();

    static bool IsGameControlPassed();  // the server lets this version play

    // ---- other values of the server's answer
    static const std::string& TunnelID();     // sent with every login
    static bool CollectsLogOf(int32_t user);  // whether the developers want this player's log
    // Settings for logins. The game stores them, but no rule of its own depends on them.
    static bool AccountLoginSwitch();
    static const std::vector<std::string>& LoginWhiteList();  // names
    static bool IdentityAuthenticationSwitch();

private:
    static void RequestGameControlCallback(bool isSucceed, const std::string& result);
};
