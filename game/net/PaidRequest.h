#pragma once
#include "game/core/CommonRewardData.h"
#include "game/net/Request.h"

// A question that costs something. Its price is taken at once, so that nobody spends it twice while the answer is due,
// and comes back with a no. After a lost answer the game is loaded anew, with what the server has left.
class PaidRequest : public Request {
public:
    PaidRequest() : Request(Books::Yes) {}

    template <class Reply, class F>
    bool Send(const engine::Owner* owner, int32_t cmd, const NetMgr::Message* message, CommonRewardData price,
              F answered)
    {
        auto settled = [price, answered = std::move(answered)](const Reply& reply, Outcome outcome) mutable {
            if (outcome == Outcome::No) GiveBack(price);
            answered(reply, outcome);
        };
        bool isAsked = Request::Send<Reply>(owner, cmd, message, std::move(settled));
        if (isAsked) Take(price);
        return isAsked;
    }
    static void GiveBack(const CommonRewardData& price);  // also for a yes that has a refusal within
    static bool IsGivingBack();                           // so nobody has gained anything

private:
    static void Take(const CommonRewardData& price);
};
