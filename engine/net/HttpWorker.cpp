#include <curl/curl.h>

#include <list>
#include <mutex>
#include <thread>

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/net/HttpTransfer.h"

namespace engine {

namespace {

using Transfer = std::shared_ptr<HttpTransfer>;

// One request that libcurl is working on.
class Active {
public:
    explicit Active(Transfer transfer) : transfer(std::move(transfer)), easy(curl_easy_init()) { SetUp(); }
    ~Active()
    {
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
        curl_mime_free(mime);
    }

    // Called when libcurl has ended the request.
    void Finish(CURLcode code)
    {
        HttpAnswer& result = transfer->result;
        if (code == CURLE_OK) {
            result.status = Status();
            if (result.Succeeded() && !transfer->request.saveTo.empty() && !Target()->Finish()) {
                result.error = "Cannot write " + transfer->request.saveTo;
            }
        } else if (tooLarge) {
            result.error = Format("The answer has more than {0} bytes", transfer->request.limit);
        } else {
            result.error = *message ? message : curl_easy_strerror(code);
        }
        if (!result.error.empty()) result.bytes.clear();
        file.reset();  // before the callback runs, which may start the same download again
        transfer->received = 1;
        transfer->SetSending(result.status ? HttpTransfer::Written : HttpTransfer::Lost);
        transfer->poster.Post([transfer = transfer] { HttpWorker::Complete(transfer); });
    }

    const Transfer transfer;
    CURL* const easy;

private:
    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(easy, option, value);
    }

    void SetUp()
    {
        const HttpRequest& request = transfer->request;
        Set(CURLOPT_URL, request.address.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, request.address.starts_with("https:") ? "https" : "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 10L);
        // Otherwise libcurl would ask the new address without sending the body.
        Set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));
        Set(CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // lets a request end while its host is still being looked up
        // A request ends when nothing has arrived for a minute; a slow download may take as long as it needs.
        Set(CURLOPT_CONNECTTIMEOUT, 30L);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, 60L);
        // Requests without files are short, so they get no more than a minute in all.
        if (request.saveTo.empty() && request.parts.empty()) Set(CURLOPT_TIMEOUT, 60L);
        // A proxy would not find a server on this machine.
        if (request.address.starts_with("http://127.0.0.1")) Set(CURLOPT_PROXY, "");
        Set(CURLOPT_ERRORBUFFER, message);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &OnBytes);
        Set(CURLOPT_XFERINFODATA, this);
        Set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
        Set(CURLOPT_NOPROGRESS, 0L);

        for (const auto& [name, value] : request.headers) {
            std::string line = name + ": " + value;
            std::erase_if(line, [](unsigned char c) { return c < ' '; });  // a line break would begin another header
            headers = curl_slist_append(headers, line.c_str());
        }
        headers = curl_slist_append(headers, "Expect:");  // sends a long body without first asking the server
        Set(CURLOPT_HTTPHEADER, headers);

        if (!request.parts.empty()) {
            mime = curl_mime_init(easy);
            for (const HttpRequest::Part& from : request.parts) {
                curl_mimepart* part = curl_mime_addpart(mime);
                curl_mime_name(part, from.name.c_str());
                curl_mime_data(part, from.bytes.data(), from.bytes.size());
                if (!from.fileName.empty()) curl_mime_filename(part, from.fileName.c_str());
                if (!from.type.empty()) curl_mime_type(part, from.type.c_str());
            }
            Set(CURLOPT_MIMEPOST, mime);
        } else if (request.method == HttpRequest::Method::Post) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            Set(CURLOPT_POSTFIELDS, request.body.data());
        }
    }

    int32_t Status() const
    {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        return int32_t(status);
    }

    // The file for the answer, which is opened at the first call.
    FreshFile* Target()
    {
        if (!file) file.emplace(transfer->request.saveTo);
        return &*file;
    }

    static size_t OnBytes(const char* bytes, size_t, size_t count, void* self)
    {
        auto& active = *static_cast<Active*>(self);
        const HttpRequest& request = active.transfer->request;
        active.receivedBytes += int64_t(count);
        active.tooLarge = active.receivedBytes > request.limit;
        if (active.tooLarge) return 0;
        // The content of an answer with an error status explains the error and does not belong in the file.
        if (!request.saveTo.empty() && active.Status() / 100 == 2) {
            return active.Target()->Write({bytes, count}) ? count : 0;
        }
        active.transfer->result.bytes.append(bytes, count);
        return count;
    }

    static int OnProgress(void* self, curl_off_t toReceive, curl_off_t received, curl_off_t toSend, curl_off_t sent)
    {
        auto& active = *static_cast<Active*>(self);
        HttpTransfer& transfer = *active.transfer;
        if (toReceive > 0) transfer.received = float(double(received) / double(toReceive));
        if (toSend > 0) transfer.sent = float(double(sent) / double(toSend));
        long requested = 0;  // bytes that were sent, including the headers
        curl_easy_getinfo(active.easy, CURLINFO_REQUEST_SIZE, &requested);
        if (requested > 0 && sent >= toSend) transfer.SetSending(HttpTransfer::Written);
        return transfer.aborted ? 1 : 0;  // 1 makes libcurl end the request
    }

    curl_slist* headers = nullptr;
    curl_mime* mime = nullptr;
    char message[CURL_ERROR_SIZE] = {};
    std::optional<FreshFile> file;
    int64_t receivedBytes = 0;
    bool tooLarge = false;
};

// Runs libcurl on a thread of its own.
class Worker {
public:
    static Worker& Get()
    {
        static Worker worker;
        return worker;
    }

    void Start(Transfer transfer)
    {
        {
            std::lock_guard hold(lock);
            starting.push_back(std::move(transfer));
        }
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi); }

private:
    Worker()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { Run(); });
    }
    ~Worker()
    {
        {
            std::lock_guard hold(lock);
            ending = true;
        }
        Wake();
        thread.join();
        while (!active.empty()) Remove(active.begin());
        curl_multi_cleanup(multi);
        curl_global_cleanup();
    }

    void Run()
    {
        while (TakeNew()) {
            for (auto at = active.begin(); at != active.end();) {
                auto next = std::next(at);
                if ((*at)->transfer->aborted) Remove(at);
                at = next;
            }
            int running = 0, left = 0;
            curl_multi_perform(multi, &running);
            while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
                if (message->msg != CURLMSG_DONE) continue;
                CURLcode code = message->data.result;
                auto ended = std::find_if(active.begin(), active.end(),
                                          [&](const auto& one) { return one->easy == message->easy_handle; });
                (*ended)->Finish(code);
                Remove(ended);
            }
            curl_multi_poll(multi, nullptr, 0, 60000, nullptr);
        }
    }

    // Adds the new requests. Returns false when the thread has to end.
    bool TakeNew()
    {
        std::lock_guard hold(lock);
        for (Transfer& transfer : starting) {
            active.push_back(std::make_unique<Active>(std::move(transfer)));
            curl_multi_add_handle(multi, active.back()->easy);
        }
        starting.clear();
        return !ending;
    }

    void Remove(std::list<std::unique_ptr<Active>>::iterator one)
    {
        curl_multi_remove_handle(multi, (*one)->easy);
        active.erase(one);
    }

    CURLM* multi;
    std::list<std::unique_ptr<Active>> active;  // used by the thread alone

    std::mutex lock;
    std::vector<Transfer> starting;
    bool ending = false;
    std::thread thread;
};

}  // namespace

void HttpWorker::Start(Transfer transfer) { Worker::Get().Start(std::move(transfer)); }
void HttpWorker::Wake() { Worker::Get().Wake(); }

}  // namespace engine
