#pragma once
#include <cstdint>

#include "engine/core/Event.h"

namespace GameProto {
class Plunder_data;
}

// What the server grants a raider: some raids of the day are free, and a shield keeps others off his island until he
// raids somebody himself.
class RaidPrivileges {
public:
    static void LoadDataFromServer(const GameProto::Plunder_data& data);

    static int32_t PlunderFreeTimes();
    static void DelPlunderFreeTimes();  // one of them is used
    static engine::Event<>& Event_FreeTimesChange();

    static float ShieldTimeLeft();  // seconds
    static void BreakTheShield();
    static void SendToAddShieldTime(int32_t id);  // of the shields' table
};
