#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/net/Http.h"

// The game's short requests to its web server. Each tells its callback once, on the main thread, how it ended: with
// true and the answer's text for status 200, else with false and the answer or what went wrong.
class WebServiceUtil {
public:
    using WebServiceCallback = std::function<void(bool isSucceed, const std::string& result)>;

    // The request, through which it can be aborted; its callback then never comes. Nothing when it could not be
    // started: the callback has run inside the call.
    static std::optional<engine::HttpCall> HttpWebRequestAsync(const std::string& url, WebServiceCallback callback);

    // The text travels as form data in ASCII, other characters as "?".
    static std::optional<engine::HttpCall> HttpWebRequestPostAsync(const std::string& url, const std::string& postData,
                                                                   WebServiceCallback callback);
};
