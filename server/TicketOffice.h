#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "game/net/MsgTool.h"

namespace engine {
class Database;
}
namespace google::protobuf {
class Message;
}
namespace RechargeProto {
class Create_ticket_response;
class Restore_ticket_response;
enum Web_verification_status : int;
}  // namespace RechargeProto

// Where players pay: makes a ticket for each purchase, checks the store's receipt for it, and has the goods delivered
// once. The ticket's secret goes to the store, which signs with it; so a receipt is good for one ticket and one
// product.
class TicketOffice {
public:
    struct Sale {
        uint32_t user = 0, ticket = 0;
        int32_t type = 0;  // a Recharge_type
        uint32_t value = 0;
    };

    explicit TicketOffice(engine::Database& database);

    std::function<int64_t()> now;              // ms since 1970
    std::function<void(const Sale&)> deliver;  // the goods, into the player's saved game
    std::function<void(const Sale&)> tell;     // the player's running game of them

    // False for requests that are none of its business.
    bool Answer(uint32_t user, const MsgData& request, google::protobuf::Message& answer);
    std::string TakeReceipt(std::string_view verification);

    void GameLoaded(uint32_t user);        // with all that was delivered before
    int32_t MonthRecharge(uint32_t user);  // yuan in this month

private:
    void Create(uint32_t user, std::string_view request, RechargeProto::Create_ticket_response& answer);
    void Query(uint32_t user, std::string_view request, RechargeProto::Restore_ticket_response& answer);
    RechargeProto::Web_verification_status Verify(uint32_t ticket, const std::string& receipt);
    std::string Month() const;

    engine::Database& database;
};
