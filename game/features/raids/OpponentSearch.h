#pragma once
#include <functional>

#include "game/net/Request.h"

namespace GameProto {
class Plunder_event;
class Plunder_response;
}  // namespace GameProto

// Asks the server for somebody to raid, behind the panel that says so. The player sees at least one round of it, and it
// always ends: an answer that never comes counts as one that found nobody.
class OpponentSearch {
public:
    using Found = std::function<void(const GameProto::Plunder_response&)>;

    // False when the last search is still under way.
    bool Send(const engine::Owner* owner, const GameProto::Plunder_event& event, Found found);

private:
    Request request;
};
