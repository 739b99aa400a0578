#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

// Brings the archives in the player's folder to what the asset server offers. Every file is compared, for one may be
// damaged or half of an update missing; what differs is fetched, and replaces the old files only once all of it is
// there.
class ResUpdateMgr {
public:
    // Without an address there is nothing to update.
    static void Init(const std::string& serverBaseURL);
    static void CheckToUpdate();  // from the start, whatever is under way

    static engine::Event<int32_t, int32_t>& Event_Verifying();  // files compared, files in all
    // Files fetched, files to fetch, the one that is coming, and how much of it in percent.
    static engine::Event<int32_t, int32_t, const std::string&, int32_t>& Event_Downloading();
    static engine::Event<>& Event_DownloadFinish();  // the archives can be used
};
