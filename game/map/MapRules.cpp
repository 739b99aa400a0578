#include "game/map/MapRules.h"

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"

namespace {
engine::PerGame<std::map<GameState, std::unique_ptr<MapRules>>> rulesOf;
}  // namespace

const MapRules& MapRules::Here()
{
    static const MapRules plain{};
    auto rules = rulesOf().find(GlobalVariable::GameState());
    return rules == rulesOf().end() ? plain : *rules->second;
}

void MapRules::Set(GameState place, std::unique_ptr<MapRules> rules) { rulesOf()[place] = std::move(rules); }

void MapRules::HandIn(MapObject&) const { Debug::LogError("Only the festival takes lights"); }
void MapRules::OpenBall(MapObject&, int32_t) const { Debug::LogError("Only the festival opens balls in this way"); }
