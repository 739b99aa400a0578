#include "game/map/widgets/MapSceneMgr.h"

COMPONENT(MapSceneMgr)

namespace {
struct State {
    Ref<MapSceneMgr> instance;
    std::vector<engine::Life> users;
};
PerGame<State> S;
}  // namespace

void MapSceneMgr::Created() { S().instance = this; }

void MapSceneMgr::Update()
{
    std::erase_if(S().users, [](const engine::Life& user) { return !user.Lasts(); });
    fullSceneMask->SetActive(!S().users.empty());
}

static void Refresh()
{
    if (S().instance) S().instance->Update();
}

void MapSceneMgr::ShowFullSceneMask(const Owner* who)
{
    S().users.emplace_back(who);
    Refresh();
}

void MapSceneMgr::CloseFullSceneMask(const Owner* who)
{
    std::erase(S().users, engine::Life(who));
    Refresh();
}

void MapSceneMgr::CloseFullSceneMask()
{
    S().users.clear();
    Refresh();
}
