#pragma once
#include "game/core/TimerMgr.h"
#include "game/net/NetMgr.h"

// What became of a question. Lost: the server may have done it or not, and the reply is empty. No is also said where
// the server's answer has a status of its own, which the receiver reads himself.
enum class Outcome { Yes, No, Lost };

// Whether a yes gives the player something or takes it. When the answer to such a question is lost, nobody knows what
// the player owns, so the game is loaded anew once there is a connection again.
enum class Books { No, Yes };

// A question to the server that is asked once at a time, as a member of whoever asks. It is over with its answer, and
// with the connection or a minute of waiting; what the answer needs to know goes along in the callback.
class Request {
public:
    explicit Request(Books books = Books::No) : books(books) {}
    // For what the player cannot do without: again is called a minute after every answer but a yes.
    explicit Request(void (*again)()) : again(again) {}

    // answered(const Reply&, Outcome) runs once, unless the owner's life has ended; without a connection it hears in
    // the next frame that the answer is lost. False, and no answer, when an earlier question is still under way.
    template <class Reply, class F>
    bool Send(const engine::Owner* owner, int32_t cmd, const NetMgr::Message* message, F answered)
    {
        if (IsUnderWay()) return false;
        if (TimerMgr::IsTimerOpen(nextTry)) TimerMgr::CloseOneTimer(nextTry);
        // Who has no again may be gone by then.
        auto told = [this, again = again, answered = std::move(answered)](const Reply& reply, Outcome outcome) mutable {
            if (again && outcome != Outcome::Yes) nextTry = TimerMgr::OpenOneTimerWithSecond(60, again);
            answered(reply, outcome);
        };
        auto tell = engine::Alive(owner, std::move(told));
        auto lost = [tell, books = books]() mutable {
            if (books == Books::Yes) NetMgr::DoubtTheGame();
            tell(Reply::default_instance(), Outcome::Lost);
        };
        auto reply = [tell, lost](int32_t, const NetMgr::Message* response, bool isSucceed) mutable {
            const auto* expected = dynamic_cast<const Reply*>(response);
            if (expected) return tell(*expected, isSucceed ? Outcome::Yes : Outcome::No);
            lost();
        };
        msgID = NetMgr::Send(cmd, message, std::move(reply), std::move(lost));
        return true;
    }
    bool IsUnderWay() const { return NetMgr::IsWaitingFor(msgID); }
    void Forget() { NetMgr::Forget(msgID); }  // nobody hears what was asked so far

private:
    Books books = Books::No;
    void (*again)() = nullptr;
    int32_t msgID = -1, nextTry = 0;
};

// For one of several things that wait for the player: std::map<int32_t, Claim>. Each has a question of its own, so none
// waits for the answer about another.
struct Claim : Request {
    Claim() : Request(Books::Yes) {}
};
