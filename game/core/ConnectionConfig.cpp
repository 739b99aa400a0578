#include "game/core/ConnectionConfig.h"

#include "engine/assets/Resources.h"

const ConnectionConfig& ConnectionConfig::Get()
{
    static const auto config = [] {
        auto file = engine::Resources::Load<engine::TextAsset>("config/connection");
        if (!file) throw std::runtime_error("config/connection.json is missing");
        return engine::FromJson<ConnectionConfig>(file->text);
    }();
    return config;
}
