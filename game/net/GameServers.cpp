#include "game/net/GameServers.h"

#include "engine/assets/Json.h"
#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"

using engine::Device, engine::Json, engine::JsonError, engine::Random;

namespace {

PerGame<GameServers> S;

struct ServerConfig {
    std::string host;
    int32_t port;
};

ServerConfig ReadAddress(const std::string& text)
{
    auto parts = engine::text::Split(text, ':');
    auto port = parts.size() == 2 ? engine::text::ToInt(parts[1]) : std::nullopt;
    if (!port || *port < 1 || *port > 65535 || parts[0].empty()) throw JsonError(text + " is no address");
    return {parts[0], *port};
}

std::string OneOf(const Json& addresses)
{
    if (addresses.Elements().empty()) throw JsonError("a list of addresses is empty");
    return addresses.At(size_t(Random::Shared().Int(0, int32_t(addresses.Size())))).As<std::string>();
}

// The addresses of the first entry that names the country; null when none does.
const Json* AddressesFor(const Json& entries, const std::string& country)
{
    for (const Json& entry : entries.Elements()) {
        for (const Json& one : entry.At("country").Elements()) {
            if (one.As<std::string>() == country) return &entry.At("addr_list");
        }
    }
    return nullptr;
}

ServerConfig ChooseGameServer(const Json& json)
{
    const Json* entries = json.Find("new_addr");
    if (!entries) return ReadAddress(OneOf(json.At("addr")));
    const std::string& country = Device::Get().country;
    Debug::Log("用户设备当前设置的国家：" + country);
    const Json* addresses = AddressesFor(*entries, country);
    Debug::Log(addresses ? "用户设备当前设置的国家在配置中"
                         : "用户设备当前设置的国家不在配置中，将连接默认配置（美国对应的节点）");
    if (!addresses) addresses = AddressesFor(*entries, "US");
    if (!addresses) throw JsonError("there is no game server for " + country + " and none for US");
    return ReadAddress(OneOf(*addresses));
}

std::string ChooseAssetServer(const Json& json, const std::string& currentVersion, const std::string& otherwise)
{
    const std::string& forDebugging = ConnectionConfig::Get().assetServers.at(0).server;
    if (GameConfig::Get().DebugEnabled && !forDebugging.empty()) return forDebugging;
    if (const Json* resources = json.Find("new_resource")) {
        if (resources->Elements().empty()) return otherwise;
        for (const Json& one : resources->Elements()) {
            if (one.Get<std::string>("version") != currentVersion) continue;
            auto address = one.Get<std::string>("resource");
            Debug::LogFormat("资源服务器版本号匹配成功，版本号：{0}，资源地址：{1}", currentVersion, address);
            return address;
        }
        return "";  // there are no updates for this version
    }
    const Json* addresses = json.Find("res_addr");
    return addresses && addresses->Size() ? OneOf(*addresses) : otherwise;
}

}  // namespace

GameServers& GameServers::Get() { return S(); }

void GameServers::ParseServerInfo(const Json& json, const std::string& currentVersion)
{
    const ConnectionConfig& config = ConnectionConfig::Get();
    GameServers chosen = *this;  // a copy, so that a malformed reply changes nothing
    if (RedirectToReview) {
        chosen.GameServerHost = config.gameServers.at(SERVER_INDEX_FOR_REVIEW).server;
        chosen.GameServerPort = GAME_SERVER_DEFAULT_PORT;
        Debug::Log("重定向到测试服");
    } else if (!UseCachedGameServer) {
        auto [host, port] = ChooseGameServer(json);
        chosen.GameServerHost = host;
        chosen.GameServerPort = port;
    }
    Debug::LogFormat("游戏服务器选择结果：{0}:{1}", chosen.GameServerHost, chosen.GameServerPort);

    chosen.AssetServer = ChooseAssetServer(json, currentVersion, AssetServer);
    Debug::Log("资源服务器选择结果：" + chosen.AssetServer);

    const Json* web = json.Find("web_addr");
    if (!web) {
        chosen.WebServer = "https://" + chosen.GameServerHost;
    } else {
        chosen.WebServer =
            RedirectToReview ? config.webServers.at(SERVER_INDEX_FOR_REVIEW).server : web->As<std::string>();
    }
    Debug::Log("Web服务器选择结果：" + chosen.WebServer);

    if (const Json* token = json.Find("token_addr")) {
        auto [host, port] = ReadAddress(token->As<std::string>());
        chosen.PushTokenServerHost = host;
        chosen.PushTokenServerPort = port;
        Debug::Log("推送Token服务器：" + token->As<std::string>());
    } else {
        Debug::Log("没有推送Token服务器");
    }
    *this = std::move(chosen);
}

std::string GameServers::GetWebServiceURL(const std::string& service) const
{
    return GetWebServiceURL(WebServer, service);
}

std::string GameServers::GetWebServiceURL(const std::string& host, const std::string& service)
{
    return host + "/" + service;
}

std::string GameServers::WebServerToAsk() const
{
    if (!FirstWebServer.empty()) return FirstWebServer;
    size_t index = GameConfig::Get().IsPublish ? SERVER_INDEX_FOR_PUBLISH : SERVER_INDEX_FOR_REVIEW;
    return ConnectionConfig::Get().webServers.at(index).server;
}
