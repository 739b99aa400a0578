#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace GameProto {
class Get_more_info_response;
}

// Asks the server about other players, and reports those who behave badly.
class OtherPlayersModel {
public:
    using Card = GameProto::Get_more_info_response;
    // Requests what a player's card shows. `answered` gets null if the server refuses or the answer is lost. Only the
    // latest caller is answered. Returns false, and sends nothing, while the same player's card is being requested.
    static bool RequestCard(int32_t userId, std::function<void(const Card*)> answered);
    static void ForgetCard();  // ignores the reply to the latest request

    // `reason` is the index of the reason in the report form, `message` the reported player's message, if the report is
    // about one. `received` runs once the server has accepted the report.
    static void Report(int32_t userId, int32_t reason, const std::string& message, std::function<void()> received);
};
