#pragma once
#include <cstdint>
#include <string>

namespace engine {
class Json;
}

// The addresses of the servers that this client uses. At first only the web server to ask is known (WebServerToAsk);
// its answer names all others.
struct GameServers {
    static constexpr int32_t GAME_SERVER_DEFAULT_PORT = 7001;
    static constexpr size_t SERVER_INDEX_FOR_REVIEW = 0;  // position in the lists of ConnectionConfig
    static constexpr size_t SERVER_INDEX_FOR_PUBLISH = 1;

    std::string GameServerHost;
    int32_t GameServerPort = GAME_SERVER_DEFAULT_PORT;
    std::string WebServer;    // with http:// or https://
    std::string AssetServer;  // empty: there are no updates for this version
    std::string PushTokenServerHost;
    int32_t PushTokenServerPort = 0;

    std::string FirstWebServer;        // if set, the web server to ask first, in place of that of ConnectionConfig
    bool UseCachedGameServer = false;  // the game server has accepted a connection: keep it when reconnecting
    bool RedirectToReview = false;     // a store is reviewing this version, which therefore plays on the test servers

    static GameServers& Get();

    // Takes the servers from the web server's answer; where it lists several, one at random. Throws when the game
    // server is missing or an address is malformed.
    void ParseServerInfo(const engine::Json& json, const std::string& currentVersion);

    std::string GetWebServiceURL(const std::string& service) const;
    static std::string GetWebServiceURL(const std::string& host, const std::string& service);
    std::string WebServerToAsk() const;
};
