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
    std::string saveTo;       // a successful answer goes into this file, which is replaced only when all is there
    int64_t limit = 4 << 20;  // an answer with more bytes, counted unpacked, fails
};

struct HttpAnswer {
    int32_t status = 0;  // 0 when no answer came
    std::string bytes;   // whatever the status; empty when they went into a file
    std::string error;   // what went wrong on the way; empty when an answer came, be it a 404

    bool Succeeded() const { return error.empty() && status >= 200 && status < 300; }
};

// A request under way. Keep it to watch or abort the request, or drop it: the request goes on and its callback comes.
class HttpCall {
public:
    // False when the address cannot be used or the packaged file is missing: no callback comes, and Answer() says why.
    bool Started() const;
    // Whether the answer is there; true at the latest when the callback runs.
    bool Ended() const;
    const HttpAnswer& Answer() const;

    // For routines: co_await call.End();
    Until End() const;

    float Received() const;  // the part of the answer that has come, 0 to 1
    float Sent() const;      // the part of the body that has gone, 0 to 1

    // Waits until the body is written: empty then, else what went wrong. The answer comes as ever.
    std::string WaitSent() const;
    // From now on no callback comes.
    void Abort() const;

private:
    friend class Http;
    std::shared_ptr<HttpTransfer> transfer;
};

// Requests to web servers. Certificates are verified, redirections followed, packed answers unpacked. The callback runs
// among the posted actions of the game that sent the request, never inside the call.
class Http {
public:
    using Callback = std::function<void(const HttpAnswer&)>;

    static HttpCall Send(HttpRequest request, Callback answered = {});
    static HttpCall Get(std::string address, Callback answered = {});

    // Makes any text fit for a part of an address.
    static std::string Escape(std::string_view text);

    // From now on, and until it ends, the running game's requests are answered by this function instead of the network.
    // One without an answer stays under way. Packaged files are read as ever.
    using Script = std::function<std::optional<HttpAnswer>(const HttpRequest&)>;
    static void UseScript(Script script);
};

}  // namespace engine
