#pragma once
#include <memory>

#include "server/Calendar.h"
#include "server/Visit.h"

namespace GameProto {
class Large_festival_event_data;
enum Large_festival_event_status : int;
}  // namespace GameProto

namespace festivals {

// A player's progress in the festival that is on, large or small. False as a condition while none is on.
class Part {
public:
    explicit Part(Visit& visit);
    ~Part();
    GameProto::Large_festival_event_status Keep();
    // Stores a player's progress, also in a festival that is over.
    static void Keep(Visit& visit, const GameProto::Large_festival_event_data& part);

    explicit operator bool() const { return isOn; }
    GameProto::Large_festival_event_data* operator->() { return data.get(); }

    const std::unique_ptr<GameProto::Large_festival_event_data> data;

private:
    void InitData(const GameProto::Festival_Data& festival);

    Visit& visit;
    bool isOn = false;
};

}  // namespace festivals
