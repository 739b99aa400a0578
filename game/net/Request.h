#pragma once
#include "game/core/TimerMgr.h"
#include "game/net/NetMgr.h"

// The result of a request. Lost: no answer came, so the server may have acted or not; the reply is empty. No: the
// server refused, or its answer has a status of its own, which the callback has to read (ReplyRule's Never).
enum class Outcome { Yes, No, Lost };

// Yes for a request whose success changes what the player owns. If its reply is lost, this device no longer knows what
// the player owns, so the game is loaded again once there is a connection.
enum class ReloadIfLost { No, Yes };

// The type of the reply that a callback takes; only for decltype.
template <class Reply>
Reply ReplyOf(const std::function<void(const Reply&, Outcome)>& answered);

// A request to the server of which one at a time can be under way; a member of the model that sends it. It ends with
// the answer or with the connection. Data that is needed when the answer comes is captured by the callback.
class Request {
public:
    explicit Request(ReloadIfLost reloadIfLost = ReloadIfLost::No) : reloadIfLost(reloadIfLost) {}
    // For data that the player cannot do without: `again` is called a minute after every outcome but Yes.
    explicit Request(void (*again)()) : again(again) {}

    // Calls answered(const Reply&, Outcome) once, unless the owner's life has ended by then. Without a connection the
    // outcome is Lost, in the next frame. Returns false, and sends nothing, while an earlier request is under way.
    template <class F>
    bool Send(const engine::Owner* owner, int32_t cmd, const NetMgr::Message* message, F answered)
    {
        using Reply = decltype(ReplyOf(std::function(answered)));
        if (IsUnderWay()) return false;
        if (TimerMgr::IsTimerOpen(nextTry)) TimerMgr::CloseOneTimer(nextTry);
        // Without `again` this Request may be destroyed before the answer comes, so `this` must not be used then.
        auto tell = [this, again = again, answered = std::move(answered)](const Reply& reply, Outcome outcome) mutable {
            if (again && outcome != Outcome::Yes) nextTry = TimerMgr::OpenOneTimerWithSecond(60, again);
            answered(reply, outcome);
        };
        auto tellIfAlive = engine::Alive(owner, std::move(tell));
        auto lost = [tellIfAlive, reloadIfLost = reloadIfLost]() mutable {
            if (reloadIfLost == ReloadIfLost::Yes) NetMgr::ReloadNow();
            tellIfAlive(Reply::default_instance(), Outcome::Lost);
        };
        auto reply = [tellIfAlive, lost](int32_t, const NetMgr::Message* response, bool isSucceed) mutable {
            const auto* expected = dynamic_cast<const Reply*>(response);
            if (expected) return tellIfAlive(*expected, isSucceed ? Outcome::Yes : Outcome::No);
            lost();
        };
        msgID = NetMgr::Send(cmd, message, std::move(reply), std::move(lost));
        return true;
    }
    bool IsUnderWay() const { return NetMgr::IsWaitingFor(msgID); }
    void Forget() { NetMgr::Forget(msgID); }  // the callback of a request under way will not run

private:
    ReloadIfLost reloadIfLost = ReloadIfLost::No;
    void (*again)() = nullptr;
    int32_t msgID = -1, nextTry = 0;
};

// The request for one of several rewards that the player may collect: std::map<int32_t, Claim>. With a request for
// each, he can collect the next reward before the answer about the last one has come.
struct Claim : Request {
    Claim() : Request(ReloadIfLost::Yes) {}
};
