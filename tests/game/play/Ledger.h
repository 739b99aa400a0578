#pragma once
#include <string>

struct MsgData;

// Checks that a report to the server neither loses objects nor creates them from nothing: moved objects are as many as
// before, loot balls release what they held, and objects that are used up together are of one kind and become
// something. Returns the faults, or an empty text.
//
// This is needed because the server believes each report. If the client loses objects, the server's copy loses them
// too.
std::string FaultsOfReport(const MsgData& report);
