#pragma once
#include <functional>

#include "game/net/Request.h"

namespace GameProto {
class Plunder_event;
class Plunder_response;
}  // namespace GameProto

// Asks the server for an opponent and passes the reply to `found`, at the earliest after about two seconds, so that the
// player sees the search. A notice shows it, unless the caller has an animation of its own (`hasNotice`). If the reply
// is lost, `found` gets an empty one at once. If the lobby has opened or closed meanwhile, `found` is not called.
class OpponentSearch {
public:
    using Found = std::function<void(const GameProto::Plunder_response&, Outcome)>;
    using Heard = std::function<void(const GameProto::Plunder_response&)>;

    // Calls `heard`, if there is one, as soon as the reply arrives. False when the last search is still under way.
    bool Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found, bool hasNotice = true,
              Heard heard = {});
    // Hands a reply that arrives after this call to `found` at once. One that arrived before is still held back until
    // the search has been shown for two seconds.
    void EndMinimumTime();
    void Cancel();  // found is not called any more
    bool IsUnderWay() const;

private:
    struct Progress;
    Request request;
    std::shared_ptr<Progress> progress;
};
