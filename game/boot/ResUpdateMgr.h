#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"

// A file that the asset server offers.
struct UpdateFileInfo {
    std::string filePath;  // a plain name in the folder of the archives
    std::string fileHash;  // MD5
    int64_t fileSize = 0;
};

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

    // Lines "name|MD5|bytes" after the version. Nothing when one makes no sense, leads into another folder or comes
    // twice.
    static std::optional<std::vector<UpdateFileInfo>> ParseVersionInfoByContent(std::string_view content);
};
