#include "game/net/WebServiceUtil.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"

namespace {

// Decodes an answer as UTF-8, or as UTF-16 when it begins with that encoding's byte order mark.
std::string ReadText(std::string_view bytes)
{
    if (bytes.starts_with("\xEF\xBB\xBF")) bytes.remove_prefix(3);
    bool little = bytes.starts_with("\xFF\xFE"), big = bytes.starts_with("\xFE\xFF");
    if (!little && !big) return engine::text::Clean(bytes);

    std::u32string read;
    for (size_t i = 2; i + 1 < bytes.size(); i += 2) {
        uint8_t first = uint8_t(bytes[i]), second = uint8_t(bytes[i + 1]);
        char32_t unit = little ? first | second << 8 : first << 8 | second;
        bool endsSurrogatePair =
            unit >= 0xDC00 && unit < 0xE000 && !read.empty() && read.back() >= 0xD800 && read.back() < 0xDC00;
        if (endsSurrogatePair) {
            read.back() = 0x10000 + ((read.back() - 0xD800) << 10) + (unit - 0xDC00);
        } else {
            read += unit;
        }
    }
    return engine::text::Encode(read);
}

void HttpWebRequestAsyncCallback(const engine::HttpAnswer& answer, const WebServiceUtil::WebServiceCallback& callback)
{
    if (!answer.error.empty()) {
        callback(false, answer.error);
    } else if (answer.status >= 400) {
        callback(false, engine::Format("The server answered with the error {0}", answer.status));
    } else {
        callback(answer.status == 200, ReadText(answer.bytes));
    }
}

std::optional<engine::HttpCall> Start(engine::HttpRequest request, WebServiceUtil::WebServiceCallback callback)
{
    if (!callback) callback = [](bool, const std::string&) {};
    auto call = engine::Http::Send(std::move(request), [callback](const engine::HttpAnswer& answer) {
        HttpWebRequestAsyncCallback(answer, callback);
    });
    if (call.Started()) return call;
    callback(false, call.Answer().error);
    return {};
}

}  // namespace

std::optional<engine::HttpCall> WebServiceUtil::HttpWebRequestAsync(const std::string& url, WebServiceCallback callback)
{
    engine::HttpRequest request;
    request.address = url;
    return Start(std::move(request), std::move(callback));
}

std::optional<engine::HttpCall> WebServiceUtil::HttpWebRequestPostAsync(const std::string& url,
                                                                        const std::string& postData,
                                                                        WebServiceCallback callback)
{
    engine::HttpRequest request;
    request.address = url;
    request.method = engine::HttpRequest::Method::Post;
    for (char32_t c : engine::text::Decode(postData)) request.body += c < 128 ? char(c) : '?';
    return Start(std::move(request), std::move(callback));
}
