#include "game/map/widgets/FirstTaps.h"

#include "engine/assets/Json.h"
#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "game/storage/PlayerProfile.h"

using engine::Json;

namespace {

struct State {
    bool isLoaded = false;
    engine::Dict<int32_t, int32_t> clickToCollectTipDic;
};
engine::PerGame<State> S;

// The setting holds two lists as texts: ids, such as "[20601,40101]", and a flag for each id, such as "[1,1]".
void InitClickToCollectDic()
{
    std::string text = PlayerProfile::LoadKeyClickToCollect();
    if (text.empty()) return;
    Json saved = Json::Parse(text);
    if (!saved.Find("key")) return;
    auto ids = engine::FromJson<std::vector<int32_t>>(saved.Get<std::string>("key"));
    auto flags = engine::FromJson<std::vector<int32_t>>(saved.Get<std::string>("value"));
    for (size_t i = 0; i < std::min(ids.size(), flags.size()); i++) S().clickToCollectTipDic[ids[i]] = flags[i];
}

engine::Dict<int32_t, int32_t>& Seen()
{
    if (!std::exchange(S().isLoaded, true)) engine::Guard("the first taps", InitClickToCollectDic);
    return S().clickToCollectTipDic;
}

}  // namespace

bool FirstTaps::AlreadyClickTip(int32_t tableId)
{
    const int32_t* flag = Seen().Find(tableId);
    return flag && *flag > 0;
}

void FirstTaps::AddClickTip(int32_t tableId)
{
    Seen()[tableId] = 1;
    std::vector<int32_t> ids, flags;
    for (const auto& [id, flag] : Seen()) {
        ids.push_back(id);
        flags.push_back(flag);
    }
    Json saved;
    saved["key"] = engine::ToJson(ids);
    saved["value"] = engine::ToJson(flags);
    PlayerProfile::SaveKeyClickToCollect(saved.ToText());
}
