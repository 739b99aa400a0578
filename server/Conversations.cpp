#include "server/Conversations.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/net/ConnectionConfig.h"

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

// No version is too old, none is under review, and the game is open.
constexpr std::string_view Control = R"({"control_status":false,"limit_num":"0.0.1","review_num":"99.0.0",)"
                                     R"("connect_addr":{"addr":["127.0.0.1:PORT"],"web_addr":"http://HOST"}})";

std::string Header(const std::string& request, const std::string& name)
{
    size_t at = request.find("\r\n" + name + ": ");
    if (at == request.npos) return {};
    at += name.size() + 4;
    return request.substr(at, request.find("\r\n", at) - at);
}

}  // namespace

Listener::Conversation conversations::Play(GameServer& server)
{
    return [&server, tool = ServerTool(), session = GameServer::Session()](const std::string& arrived) mutable {
        std::string answers;
        for (const MsgData& message : tool.Decode(arrived)) {
            if (auto answer = server.Answer(session, message)) answers += tool.Encode(*answer);
        }
        return answers;
    };
}

std::string conversations::Frame(const MsgData& message) { return ServerTool().Encode(message); }

Listener::Conversation conversations::Web(int32_t gamePort)
{
    return [gamePort, request = std::string()](const std::string& arrived) mutable -> std::string {
        request += arrived;
        if (request.find("\r\n\r\n") == request.npos) return {};
        std::string page = "null";
        if (request.starts_with("GET /control")) {
            page = engine::text::Replace(Control, "PORT", std::to_string(gamePort));
            page = engine::text::Replace(page, "HOST", Header(request, "Host"));
        }
        request.clear();
        return engine::Format("HTTP/1.1 200 OK\r\nContent-Type: application/json\r\nContent-Length: {0}\r\n\r\n{1}",
                              page.size(), page);
    };
}
