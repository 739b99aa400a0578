#include "engine/net/Http.h"

#include <curl/curl.h>

#include <map>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/net/HttpTransfer.h"

namespace engine {

namespace {

using Transfer = std::shared_ptr<HttpTransfer>;

// The requests of the running game that have no answer yet, with their callbacks. When the game ends, the requests are
// aborted and no callback is called.
struct State {
    ~State()
    {
        for (auto& [transfer, callback] : waiting) transfer->aborted = true;
        if (!waiting.empty() && !script) HttpWorker::Wake();
    }

    std::map<Transfer, Http::Callback> waiting;
    Http::Script script;
};
PerGame<State, Ends::First> S;

std::string EscapeAll(std::string_view text, bool (*fits)(unsigned char))
{
    std::string escaped;
    for (unsigned char c : text) {
        if (fits(c)) {
            escaped += char(c);
        } else {
            constexpr char digits[] = "0123456789ABCDEF";
            escaped += {'%', digits[c >> 4], digits[c & 15]};
        }
    }
    return escaped;
}

// The reason why a web address cannot be used; empty when it can.
std::string Fault(const std::string& url)
{
    CURLU* parsed = curl_url();
    CURLUcode code = curl_url_set(parsed, CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME);
    char* scheme = nullptr;
    if (code == CURLUE_OK) code = curl_url_get(parsed, CURLUPART_SCHEME, &scheme, 0);
    bool web = scheme && (!strcmp(scheme, "http") || !strcmp(scheme, "https"));
    curl_free(scheme);
    curl_url_cleanup(parsed);
    if (code != CURLUE_OK) return std::string(curl_url_strerror(code)) + ": " + url;
    return web ? "" : "Only http and https are allowed: " + url;
}

HttpAnswer ReadPackaged(std::string_view name)
{
    std::string folder = Files::Packaged() + '/';
    if (name.starts_with(folder)) name.remove_prefix(folder.size());
    auto path = Files::Inside(Files::Packaged(), name);
    auto bytes = path ? Files::Read(*path) : std::nullopt;
    if (!bytes) return {0, "", "No such packaged file: " + std::string(name)};
    return {200, std::move(*bytes), ""};
}

// Completes a request whose answer comes from a packaged file or from a script, not from the network.
void Answer(const Transfer& transfer, HttpAnswer answer)
{
    const std::string& file = transfer->request.saveTo;
    if (answer.Succeeded() && !file.empty()) {
        if (!Files::Write(file, answer.bytes)) answer.error = "Cannot write " + file;
        answer.bytes.clear();
    }
    transfer->SetSending(answer.error.empty() ? HttpTransfer::Written : HttpTransfer::Lost);
    transfer->received = 1;
    transfer->result = std::move(answer);
    transfer->poster.Post([transfer] { HttpWorker::Complete(transfer); });
}

}  // namespace

HttpCall Http::Send(HttpRequest request, Callback answered)
{
    HttpCall call;
    call.transfer = std::make_shared<HttpTransfer>();
    HttpTransfer& transfer = *call.transfer;
    std::optional<HttpAnswer> answer;
    bool packaged = request.address.find("://") == std::string::npos;
    if (packaged) {
        answer = ReadPackaged(request.address);
        transfer.answer.error = answer->error;
    } else {
        // People write spaces and letters of their own language into addresses; these are percent-encoded.
        request.address = EscapeAll(request.address, [](unsigned char c) { return c > ' ' && c < 127; });
        transfer.answer.error = Fault(request.address);
    }
    if (!transfer.answer.error.empty()) return call;

    transfer.started = true;
    transfer.request = std::move(request);
    S().waiting.emplace(call.transfer, std::move(answered));
    if (!packaged && S().script) answer = S().script(transfer.request);
    if (answer) {
        Answer(call.transfer, std::move(*answer));
    } else if (!S().script) {
        HttpWorker::Start(call.transfer);
    }
    return call;
}

HttpCall Http::Get(std::string address, Callback answered)
{
    HttpRequest request;
    request.address = std::move(address);
    return Send(std::move(request), std::move(answered));
}

std::string Http::Escape(std::string_view text)
{
    return EscapeAll(text, [](unsigned char c) { return c < 127 && (isalnum(c) || (c && strchr("-._~", c))); });
}

void Http::UseScript(Script script) { S().script = std::move(script); }

void HttpWorker::Complete(const Transfer& transfer)
{
    auto waiting = S().waiting.extract(transfer);
    if (!waiting) return;  // aborted
    transfer->answer = std::move(transfer->result);
    transfer->ended = true;
    if (waiting.mapped()) waiting.mapped()(transfer->answer);
}

bool HttpCall::Started() const { return transfer && transfer->started; }
bool HttpCall::Ended() const { return !Started() || transfer->ended; }

const HttpAnswer& HttpCall::Answer() const
{
    static const HttpAnswer none;
    return transfer ? transfer->answer : none;
}

Until HttpCall::End() const
{
    return Until([call = *this] { return call.Ended(); });
}

float HttpCall::Received() const { return transfer ? transfer->received.load() : 0; }
float HttpCall::Sent() const { return transfer ? transfer->sent.load() : 0; }

std::string HttpCall::WaitSent() const
{
    if (Ended()) return Answer().error;
    transfer->sending.wait(HttpTransfer::UnderWay);
    // The worker thread writes no more to `result` once it has set Lost, so it can be read here.
    return transfer->sending == HttpTransfer::Lost ? transfer->result.error : "";
}

void HttpCall::Abort() const
{
    if (Ended()) return;
    transfer->aborted = true;
    transfer->ended = true;
    transfer->answer.error = "The request was aborted";
    S().waiting.erase(transfer);
    if (!S().script) HttpWorker::Wake();
}

}  // namespace engine
