#pragma once
#include <functional>
#include <string>

// Redeems gift codes, which players find in news and in letters about festivals. The web server knows the codes, and
// gives each player the gift of a code once.
class RedeemActivityModel {
public:
    // Tells the player what the code has brought, or what is wrong. The callback runs only if the code was valid.
    static void UseCode(const std::string& code, std::function<void()> redeemed);
    static void CountLoadedGame();  // a game that is loaded while a code is under way may have its gift already
};
