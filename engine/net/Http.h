#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

struct HttpTransfer;

struct HttpRequest {
    enum class Method { Get, Post };
    struct Part {
        std::string name, fileName, type, bytes;
    };

    std::string address;  // http, https, or the name of a packaged file
    Method method = Method::Get;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;         // of a POST
    std::vector<Part> parts;  // instead of the body: sent as multipart/form-data
    std::string saveTo;       // a file for a successful answer; it is replaced only when the answer is complete
    int64_t limit = 4 << 20;  // the request fails if a server's answer, decompressed, has more bytes than this
};

struct HttpAnswer {
    int32_t status = 0;  // 0 when no answer came
    std::string bytes;   // the content, whatever the status; empty when it went into a file
    std::string error;   // why no answer came, or why it could not be saved; empty for every other answer, even a 404

    bool Succeeded() const { return error.empty() && status >= 200 && status < 300; }
};

// A request that was sent. Keep the HttpCall to watch or abort the request. Without it the request goes on all the
// same, and its callback is called.
class HttpCall {
public:
    // False when the address cannot be used or the packaged file is missing. No callback comes then; see
    // Answer().error.
    bool Started() const;
    // Whether the answer is there; true at the latest when the callback runs.
    bool Ended() const;
    const HttpAnswer& Answer() const;

    // For routines: co_await call.End();
    Until End() const;

    float Received() const;  // the part of the answer that has come, 0 to 1
    float Sent() const;      // the part of the body that has gone, 0 to 1

    // Blocks until the request has been sent completely, and returns "", or an error when that failed. The answer still
    // arrives through the callback.
    std::string WaitSent() const;
    // Ends the request without calling its callback.
    void Abort() const;

private:
    friend class Http;
    std::shared_ptr<HttpTransfer> transfer;
};

// Requests to web servers. Certificates are verified, redirections followed, compressed answers decompressed. The
// callback runs on the main thread, from the ActionQueue of the game that sent the request, never inside Send or Get.
class Http {
public:
    using Callback = std::function<void(const HttpAnswer&)>;

    static HttpCall Send(HttpRequest request, Callback answered = {});
    static HttpCall Get(std::string address, Callback answered = {});

    // Percent-encodes a text for use as a part of an address.
    static std::string Escape(std::string_view text);

    // For the rest of the running game, its requests go to this function instead of the network. If the function
    // returns nullopt, the request never gets an answer. Packaged files are still read.
    using Script = std::function<std::optional<HttpAnswer>(const HttpRequest&)>;
    static void UseScript(Script script);
};

}  // namespace engine
