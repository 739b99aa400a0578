#pragma once
#include "game/net/Request.h"
#include "game/purse/CommonRewardData.h"

// Why the player's gems changed. A refund (GivenBack) does not count as a gain. Gems spent on a limited-time package
// (Parcel) do not count towards the areas that open once enough gems are spent.
enum class GemCause { Played, GivenBack, Parcel };

// A request to the server that costs the player something. The price is taken when the request is sent, so that it
// cannot be spent twice while the answer is due, and refunded when the server refuses. After a lost answer the game is
// loaded anew with the amounts that the server has.
class PaidRequest : public Request {
public:
    explicit PaidRequest(GemCause cause = GemCause::Played) : Request(ReloadIfLost::Yes), cause(cause) {}

    template <class F>
    bool Send(const engine::Owner* owner, int32_t cmd, const NetMgr::Message* message, CommonRewardData price,
              F answered)
    {
        using Reply = decltype(ReplyOf(std::function(answered)));
        auto settled = [price, answered = std::move(answered)](const Reply& reply, Outcome outcome) mutable {
            if (outcome == Outcome::No) GiveBack(price);
            answered(reply, outcome);
        };
        bool isAsked = Request::Send(owner, cmd, message, std::move(settled));
        if (isAsked) Take(price);
        return isAsked;
    }
    // Refunds a price. Only needed where the server answers with success and the answer's content is a refusal.
    static void GiveBack(const CommonRewardData& price);
    static GemCause CauseOfChange();  // for listeners that hear of a change of the player's gems

private:
    void Take(const CommonRewardData& price) const;

    GemCause cause;
};
