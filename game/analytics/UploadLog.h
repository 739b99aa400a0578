#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/net/Http.h"

// Uploads a log for the developers, as an archive named after player and time.
class UploadLog {
public:
    // Uploads the file, and deletes it once it has arrived. targetFolder tells the server what kind of log it is.
    // completeHandler gets the error, or an empty text. Returns nullopt and never calls back when there is no such file
    // or no address for logs.
    static std::optional<engine::HttpCall> DoUpload(const std::string& logFile, const std::string& targetFolder,
                                                    std::function<void(const std::string& error)> completeHandler = {});
};
