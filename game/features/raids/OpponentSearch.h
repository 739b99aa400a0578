#pragma once
#include <functional>

#include "game/net/Request.h"

namespace GameProto {
class Plunder_event;
class Plunder_response;
}  // namespace GameProto

// Asks the server for an opponent and passes the reply to `found`, at the earliest after about two seconds, so that the
// player sees the search. A notice shows it, unless the caller has an animation of its own (`hasNotice`). If the reply
// is lost, `found` gets an empty one.
class OpponentSearch {
public:
    using Found = std::function<void(const GameProto::Plunder_response&, Outcome)>;

    // False when the last search is still under way.
    bool Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found, bool hasNotice = true);
    // Lifts the minimum of two seconds for a reply that arrives after this call. One that has already arrived still
    // waits.
    void SetSeen();
    void Cancel();  // found is not called any more

private:
    struct Progress;
    Request request;
    std::shared_ptr<Progress> progress;
};
