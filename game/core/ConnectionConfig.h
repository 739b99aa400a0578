#pragma once
#include "engine/assets/Json.h"

// Where the client finds its servers, and the secrets it shares with them: assets/config/connection.json.
struct ConnectionConfig {
    struct ServerPreset {
        std::string name;
        std::string server;
    };
    std::vector<ServerPreset> gameServers;
    std::vector<ServerPreset> webServers;
    std::vector<ServerPreset> assetServers;
    std::string supportAddress;
    std::string translateHost;  // see Translator
    std::string desKey;
    std::string desIv;
    std::vector<uint8_t> encryptMap;
    std::vector<uint8_t> decryptMap;

    static const ConnectionConfig& Get();
};

RECORD(ConnectionConfig::ServerPreset, name, server)
RECORD(ConnectionConfig, gameServers, webServers, assetServers, supportAddress, translateHost, desKey, desIv,
       encryptMap, decryptMap)
