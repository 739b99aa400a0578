#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/net/Http.h"

// Sends the makers a log, packed and named after player and time.
class UploadLog {
public:
    // Uploads the file, and deletes it once it has arrived. targetFolder tells the server what kind of log it is.
    // completeHandler gets the error, or an empty text. Returns null and never calls back when there is no such file or
    // no address for logs.
    static std::optional<engine::HttpCall> DoUpload(const std::string& logFile, const std::string& targetFolder,
                                                    std::function<void(const std::string& error)> completeHandler = {});
};
