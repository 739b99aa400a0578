#pragma once
#include "game/net/Request.h"
#include "game/purse/CommonRewardData.h"

// Why gems change, for those who count them: Parcel is a price that opens no land.
enum class GemCause { Played, GivenBack, Parcel };

// A question that costs something. Its price is taken at once, so that nobody spends it twice while the answer is due,
// and comes back with a no. After a lost answer the game is loaded anew, with what the server has left.
class PaidRequest : public Request {
public:
    explicit PaidRequest(GemCause cause = GemCause::Played) : Request(Books::Yes), cause(cause) {}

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
    static GemCause CauseOfChange();                      // while its listeners hear of one

private:
    void Take(const CommonRewardData& price) const;

    GemCause cause;
};
