#include "game/map/widgets/MapSceneMgr.h"

#include <set>

FIELDS(MapSceneMgr, Component, fullSceneMask)

namespace {
struct State {
    Ref<MapSceneMgr> instance;
    std::set<const Owner*> users;
};
PerGame<State> S;
}  // namespace

void MapSceneMgr::Created() { S().instance = this; }

static void Refresh()
{
    if (S().instance) S().instance->fullSceneMask->SetActive(!S().users.empty());
}

void MapSceneMgr::ShowFullSceneMask(const Owner* who)
{
    S().users.insert(who);
    Refresh();
}

void MapSceneMgr::CloseFullSceneMask(const Owner* who)
{
    S().users.erase(who);
    Refresh();
}

void MapSceneMgr::CloseFullSceneMask()
{
    S().users.clear();
    Refresh();
}
