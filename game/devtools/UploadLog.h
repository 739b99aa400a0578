#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/net/Http.h"

// Sends the makers a log, packed and named after player and time.
class UploadLog {
public:
    // The file is deleted once it has arrived; until then it can be sent again. The callback gets what went wrong, or
    // nothing. The folder says what kind of log it is. Nothing is sent, nor called back, when there is no such file.
    static std::optional<engine::HttpCall> DoUpload(const std::string& logFile, const std::string& targetFolder,
                                                    std::function<void(const std::string& error)> completeHandler = {});
};
