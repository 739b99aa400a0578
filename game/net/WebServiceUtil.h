#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/net/Http.h"

// The game's short HTTP requests to its web server. The callback runs once, on the main thread: with true and the
// answer's text for status 200, else with false and the answer's text or an error message.
class WebServiceUtil {
public:
    using WebServiceCallback = std::function<void(bool isSucceed, const std::string& result)>;

    // Returns the running request, which can be aborted; the callback then never runs. Returns nullopt if the request
    // could not be started; the callback has then already run.
    static std::optional<engine::HttpCall> HttpWebRequestAsync(const std::string& url, WebServiceCallback callback);

    // Sends the text as form data in ASCII. Other characters become "?".
    static std::optional<engine::HttpCall> HttpWebRequestPostAsync(const std::string& url, const std::string& postData,
                                                                   WebServiceCallback callback);
};
