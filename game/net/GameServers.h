#pragma once
#include <cstdint>
#include <string>

namespace engine {
class Json;
}

// The servers that this client uses. It knows only where to ask at first; the rest is in the answer.
struct GameServers {
    static constexpr int32_t GAME_SERVER_DEFAULT_PORT = 7001;
    static constexpr size_t SERVER_INDEX_FOR_REVIEW = 0;  // in the lists of ConnectionConfig
    static constexpr size_t SERVER_INDEX_FOR_PUBLISH = 1;

    std::string GameServerHost;
    int32_t GameServerPort = GAME_SERVER_DEFAULT_PORT;
    std::string WebServer;    // with http:// or https://
    std::string AssetServer;  // empty: there is nothing to fetch for this version
    std::string PushTokenServerHost;
    int32_t PushTokenServerPort = 0;

    std::string FirstWebServer;        // asked at first, instead of the one that ConnectionConfig has for this build
    bool UseCachedGameServer = false;  // the game server has proved good and is kept over a reconnect

    static GameServers& Get();

    // Takes what the answer names, one at random where it names several. Throws when it names none or nonsense.
    void ParseServerInfo(const engine::Json& json, const std::string& currentVersion, bool redirectToReview);

    std::string GetWebServiceURL(const std::string& service) const;
    static std::string GetWebServiceURL(const std::string& host, const std::string& service);
    std::string WebServerToAsk() const;
};
