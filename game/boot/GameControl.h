#pragma once
#include <cstdint>
#include <string>

// The first question of every start and every recovery: asks the web server whether the game is open, whether this
// version may still play, and on which servers.
class GameControl {
public:
    static void RequestGameControl();
    static void RequestAgainSoon();  // after an attempt in vain: in a second, for many may be trying
    static void CancelReqeustGameControl();

    static bool IsGameControlPassed();  // this version may play
    static bool RedirectToReview();     // it is the one that a store is looking at, and plays on the test servers

    // ---- what else the answer says
    static const std::string& TunnelID();  // sent with every login
    static bool CollectsLogOf(int32_t user);

    // Whether the first is not lower. Versions read a.b.c; one that does not counts as lower.
    static bool VersionCompare(const std::string& currentVersion, const std::string& compareVersion);

private:
    static void RequestGameControlCallback(bool isSucceed, const std::string& result);
};
