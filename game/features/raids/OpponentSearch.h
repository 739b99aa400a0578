#pragma once
#include <functional>

#include "game/net/Request.h"

namespace GameProto {
class Plunder_event;
class Plunder_response;
}  // namespace GameProto

// Asks the server for somebody to raid, behind the notice that says so or in the lobby, which shows it itself. The
// player sees a moment of it at least, and it always ends: an answer that never comes counts as one that found nobody.
class OpponentSearch {
public:
    using Found = std::function<void(const GameProto::Plunder_response&, Outcome)>;

    // False when the last search is still under way.
    bool Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found, bool hasNotice = true);
    void SetSeen();  // from now on an answer is told at once; one that is here already waits for its moment
    void Cancel();   // nobody hears what it finds

private:
    struct Meeting;
    Request request;
    std::shared_ptr<Meeting> meeting;
};
