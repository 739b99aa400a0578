#pragma once
#include <network.pb.h>

#include "server/Calendar.h"
#include "server/Visit.h"

namespace festivals {

// A player's progress in the festival that is on, large or small. False as a condition while none is on.
class Part {
public:
    explicit Part(Visit& visit);
    GameProto::Large_festival_event_status Keep();
    // Stores a player's progress, also in a festival that is over.
    static void Keep(Visit& visit, const GameProto::Large_festival_event_data& part);

    explicit operator bool() const { return isOn; }
    GameProto::Large_festival_event_data* operator->() { return &data; }

    GameProto::Large_festival_event_data data;

private:
    void Begin(const GameProto::Festival_Data& festival);

    Visit& visit;
    bool isOn = false;
};

}  // namespace festivals
