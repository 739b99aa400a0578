#include "server/Conversations.h"

#include <random>

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/HashUtil.h"
#include "game/net/NetAPIDef.h"
#include "server/WebTexts.h"

namespace {

std::vector<uint8_t> Inverse(const std::vector<uint8_t>& map)
{
    std::vector<uint8_t> back(map.size());
    for (size_t i = 0; i < map.size(); ++i) back.at(map[i]) = uint8_t(i);
    return back;
}

MsgTool ServerTool()
{
    const ConnectionConfig& config = ConnectionConfig::Get();
    return {Inverse(config.decryptMap), Inverse(config.encryptMap)};
}

// The answer to /control: the game is open, no version is too old, and none is under review.
constexpr std::string_view Control =
    R"({"control_status":false,"limit_num":"0.0.1","review_num":"99.0.0",)"
    R"("connect_addr":{"addr":["127.0.0.1:PORT"],"web_addr":"http://HOST","res_addr":["http://HOST/"]}})";

std::string Header(const std::string& request, const std::string& name)
{
    size_t at = request.find("\r\n" + name + ": ");
    if (at == request.npos) return {};
    at += name.size() + 4;
    return request.substr(at, request.find("\r\n", at) - at);
}

// The announcements: all of them for new players; for others only the gift code of the month, and only if it is new.
std::string News(const std::string& code, const std::string& knownCode)
{
    if (!knownCode.empty() && knownCode == code) return "null";
    return engine::Format("[{0}{1}]", knownCode.empty() ? webtexts::Welcome : "",
                          engine::text::Replace(webtexts::News, "CODE", code));
}

// The content of a page, which is "null" for an unknown one. Returns nullopt, and so a 404, for a missing archive.
std::optional<std::string> Page(const std::string& request, int32_t gamePort, const std::string& updates,
                                const conversations::Post& post)
{
    constexpr std::string_view archives = "/Desktop/AssetBundle/";
    auto words = engine::text::Split(request, ' ');
    if (words.size() < 2) return {};
    const std::string& address = words[1];
    if (address.starts_with("/control")) {
        std::string page = engine::text::Replace(Control, "PORT", std::to_string(gamePort));
        return engine::text::Replace(page, "HOST", Header(request, "Host"));
    }
    auto ask = [&post](std::string_view page) { return post ? post(page, "").value_or("") : ""; };
    if (address.starts_with("/announcement")) return News(ask("/giftCode"), ask("/knownGiftCode"));
    if (address.starts_with("/helpInfo")) return engine::text::Replace(webtexts::Help, "CODE", ask("/giftCode"));
    if (!address.starts_with(archives)) return "null";
    std::string name = address.substr(archives.size());
    if (name == "versionInfo.txt") {
        auto files = engine::Files::List(updates);
        std::erase(files, name);  // the packer's own list may lie there, too
        return HashUtil::VersionList(updates, files);
    }
    auto path = engine::Files::Inside(updates, name);
    return path ? engine::Files::Read(*path) : std::nullopt;
}

}  // namespace

Listener::Conversation conversations::Play(GameServer& server)
{
    return [&server, tool = ServerTool(), session = GameServer::Session(), start = std::string(),
            isOver = false](const std::string& arrived) mutable {
        // A connection has to begin with a message. Otherwise, any web page could make the player's browser send
        // messages to this port, in the body of a web request.
        constexpr size_t flagEnd = sizeof(MsgHeader::totalLength) + MsgHeader::FLAG.size();
        start += arrived.substr(0, flagEnd - start.size());
        if (start.size() == flagEnd && !start.ends_with(MsgHeader::FLAG))
            throw std::runtime_error("This is no client of the game");
        std::string answers;
        for (const MsgData& message : tool.Decode(arrived)) {
            if (isOver) throw std::runtime_error("A report is missing");  // closes the connection
            auto answer = server.Answer(session, message);
            if (answer) answers += tool.Encode(*answer);
            isOver = answer && answer->cmd == NetAPIDef::eSTC_ERROR_FLOW;
            if (isOver) break;  // closing now would lose this answer, so the next bytes close the connection
        }
        for (const MsgData& message : server.News(session)) answers += tool.Encode(message);
        return answers;
    };
}

Listener::Conversation conversations::WithDelay(Listener::Conversation talk, const double& seconds)
{
    struct Answer {
        double due;
        std::string bytes;
    };
    return [&seconds, talk = std::move(talk), random = std::minstd_rand(),
            underWay = std::deque<Answer>()](const std::string& arrived) mutable {
        const double now = engine::Time::RealTime();
        if (std::string answer = talk(arrived); !answer.empty()) {
            const double factor = random() % 40 ? double(random() % 100) / 50 : 10;
            const double before = underWay.empty() ? now : underWay.back().due;
            underWay.push_back({std::max(now + seconds * factor, before), std::move(answer)});
        }
        std::string here;
        for (; !underWay.empty() && underWay.front().due <= now; underWay.pop_front()) here += underWay.front().bytes;
        return here;
    };
}

std::string conversations::Frame(const MsgData& message) { return ServerTool().Encode(message); }

Listener::Conversation conversations::Web(int32_t gamePort, std::string updates, Post post)
{
    return [gamePort, updates = std::move(updates), post = std::move(post),
            request = std::string()](const std::string& arrived) mutable -> std::string {
        request += arrived;
        size_t head = request.find("\r\n\r\n");
        if (head == request.npos) return {};
        // In this header, a browser names the web page that makes it send a request. If the server answered, any page
        // could write letters and use gift codes in the player's name.
        if (!Header(request, "Origin").empty()) throw std::runtime_error("A web page has sent this request");
        auto length = engine::text::ToInt(Header(request, "Content-Length")).value_or(0);
        if (request.size() < head + 4 + size_t(std::max(length, 0))) return {};
        auto page = post && request.starts_with("POST ")
                        ? post(engine::text::Split(request, ' ').at(1), request.substr(head + 4, size_t(length)))
                        : Page(request, gamePort, updates, post);
        request.clear();
        return engine::Format("HTTP/1.1 {0}\r\nContent-Length: {1}\r\n\r\n", page ? "200 OK" : "404 Not Found",
                              page ? page->size() : 0) +
               page.value_or("");
    };
}

engine::HttpAnswer conversations::Ask(const Listener::Conversation& web, const engine::HttpRequest& request)
{
    std::string_view address = request.address;
    address.remove_prefix(address.find("//") + 2);
    size_t path = std::min(address.find('/'), address.size());
    std::string answer =
        web(engine::Format("{0} {1} HTTP/1.1\r\nHost: {2}\r\nContent-Length: {3}\r\n\r\n{4}",
                           request.method == engine::HttpRequest::Method::Post ? "POST" : "GET", address.substr(path),
                           address.substr(0, path), request.body.size(), request.body));
    return {answer.starts_with("HTTP/1.1 200") ? 200 : 404, answer.substr(answer.find("\r\n\r\n") + 4)};
}
