#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"

// Updates the archives in the player's folder (AssetFolder) from the asset server. Compares every file, because one may
// be damaged or an update may have stopped halfway. Files that differ are downloaded, and replace the old ones only
// when all of them have arrived.
class ResUpdateMgr {
public:
    // Starts the update. Without an address there is nothing to update, and Event_DownloadFinish comes at once.
    static void Init(const std::string& serverBaseURL);
    static void CheckToUpdate();  // starts over, even while an update is under way
    static void Stop();           // Event_DownloadFinish does not come any more

    static inline engine::GameEvent<int32_t, int32_t> Event_Verifying;  // files compared, files in all
    // The number of files downloaded so far and in all, the name of the present one, and its progress in percent.
    static inline engine::GameEvent<int32_t, int32_t, const std::string&, int32_t> Event_Downloading;
    static inline engine::GameEvent<> Event_DownloadFinish;  // the archives can be used
};
