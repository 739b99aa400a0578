#pragma once
#include <functional>

#include "game/net/Request.h"

namespace GameProto {
class Plunder_event;
class Plunder_response;
}  // namespace GameProto

// Asks the server for an opponent and calls found with the answer, after the player has seen the search for about two
// seconds. A notice shows the search, except in the lobby, which shows it by itself. Each search ends: when the answer
// is lost, found gets an empty one.
class OpponentSearch {
public:
    using Found = std::function<void(const GameProto::Plunder_response&, Outcome)>;

    // False when the last search is still under way.
    bool Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found, bool hasNotice = true);
    // An answer that comes after this call is used at once. An answer that is there already still waits until the
    // player has seen the search for about two seconds.
    void SetSeen();
    void Cancel();  // found is not called any more

private:
    struct Progress;
    Request request;
    std::shared_ptr<Progress> progress;
};
