#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "game/native/ZendraGameCallNative.h"

// Simulates on a desktop what a phone's system does: signing in with outside platforms, payments in the store. Each
// running game has its own; tests change the fields to decide what happens. Only paid tickets and the id of the
// desktop's account are kept when the game ends.
struct DesktopNative {
    enum class Payment { Paid, NotVerified, Cancelled };  // NotVerified: paid, but the receipt has not arrived

    DesktopNative();
    static DesktopNative& Get();

    // The store's signature under a payment, which the server checks.
    static std::string Receipt(const std::string& ticketMessage, const std::string& productIdentifier);

    GameProto::Platform_type channelID;
    ChannelLogin channelLoginType = ChannelLogin::GuestsToo;
    bool appliesRulesForMinors = false;

    // The account that signs in, as JSON: id, url and name; empty when the player refuses. Without a value, this
    // desktop's own account signs in.
    std::optional<std::string> signsIn;
    bool canAutoLogin = true;

    Payment payment = Payment::Paid;
    bool asksBeforePaying = false;  // as a real store does; tests pay at once
    bool isRateEnabled = false;
    int32_t ratings = 0;  // how often the store's page was opened for a rating

    std::string pushToken;
};
