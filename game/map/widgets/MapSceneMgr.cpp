#include "game/map/widgets/MapSceneMgr.h"

FIELDS(MapSceneMgr, Component, fullSceneMask)

namespace {
struct State {
    Ref<MapSceneMgr> instance;
};
PerGame<State> S;
}  // namespace

void MapSceneMgr::Created() { S().instance = this; }

void MapSceneMgr::ShowFullSceneMask()
{
    if (S().instance) S().instance->fullSceneMask->SetActive(true);
}

void MapSceneMgr::CloseFullSceneMask()
{
    if (S().instance) S().instance->fullSceneMask->SetActive(false);
}
