#pragma once
#include "game/net/NetMgr.h"

// A question to the server that is asked once at a time, as a member of whoever asks. It is over with its answer, and
// with the connection; what the answer needs to know goes along in the callback.
class Request {
public:
    // answered(const Reply&, bool isSucceed) is left out once the owner's life has ended. False when an earlier
    // question is still under way, or when there is no connection.
    template <class Reply, class F>
    bool Send(const engine::Owner* owner, int32_t cmd, const NetMgr::Message* message, F answered)
    {
        if (IsUnderWay()) return false;
        auto reply = [answered = std::move(answered)](int32_t, const NetMgr::Message* response,
                                                      bool isSucceed) mutable {
            answered(response ? static_cast<const Reply&>(*response) : Reply::default_instance(), isSucceed);
        };
        msgID = NetMgr::Send(cmd, message, engine::Alive(owner, std::move(reply)));
        return msgID > 0;
    }
    bool IsUnderWay() const { return NetMgr::IsWaitingFor(msgID); }

private:
    int32_t msgID = -1;
};
