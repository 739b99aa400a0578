#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/native/ZendraGameCallNative.h"

// The phone that a desktop lacks: who signs in with an outside platform, how the store takes a payment, which notices
// wait. Each running game has its own; tests change it to script what happens. Only paid tickets outlast the game.
struct DesktopNative {
    enum class Payment { Paid, NotVerified, Cancelled };  // NotVerified: its receipt has not got through
    struct Notice {
        std::string content;
        int32_t seconds;
        bool operator==(const Notice&) const = default;
    };

    DesktopNative();
    static DesktopNative& Get();

    // What the store signs a payment with; the server checks it.
    static std::string Receipt(const std::string& ticketMessage, const std::string& productIdentifier);

    GameProto::Platform_type channelID;
    ChannelLogin channelLoginType = ChannelLogin::GuestsToo;
    bool appliesRulesForMinors = false;

    std::string signsIn;  // as JSON: id, url and name; empty when the player refuses
    bool canAutoLogin = true;

    Payment payment = Payment::Paid;
    bool asksBeforePaying = false;  // as a real store does; tests pay at once
    bool isRateEnabled = false;
    int32_t ratings = 0;  // how often the store's page was opened for one

    bool showsQuitDialog = false;
    std::string pushToken;
    std::vector<Notice> notices;
};
