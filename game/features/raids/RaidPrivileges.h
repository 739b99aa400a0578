#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace GameProto {
class Plunder_data;
}

// What the server grants the player: some free raids each day, and a shield against raids, which ends when he raids
// others.
class RaidPrivileges {
public:
    static void LoadDataFromServer(const GameProto::Plunder_data& data);
    static void LoadNewDay();  // asks the server again if the data is from another day

    static int32_t PlunderFreeTimes();
    static void DelPlunderFreeTimes();  // uses up a free raid
    static inline engine::GameEvent<> Event_FreeTimesChange;

    static float ShieldTimeLeft();  // seconds
    static void BreakTheShield();
    static void SendToAddShieldTime(int32_t id);  // id: the row of ShieldData
};
