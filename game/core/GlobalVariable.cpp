#include "game/core/GlobalVariable.h"

#include <game_data.pb.h>

#include "engine/core/Game.h"

namespace {

struct State {
    GameState gameState = GameState::MainSceneMode;
    bool autoCollect = true;
    bool isConfirmClick = false;
};
engine::PerGame<State> S;

}  // namespace

bool OnIsland() { return S().gameState == GameState::MainSceneMode; }
bool InRaid() { return S().gameState == GameState::PlunderMode; }
bool InChapter() { return S().gameState == GameState::LevelModel; }
bool InFestival() { return S().gameState == GameState::EventTemplate; }

bool ServerKnowsMap() { return OnIsland(); }
bool ObjectsHaveTimedJobs() { return !InRaid(); }
bool EvilMonstersRoam() { return InChapter() || InFestival(); }

::GameState GlobalVariable::GameState() { return S().gameState; }

void GlobalVariable::SetGameState(::GameState mode)
{
    S().gameState = mode;
    Event_GameStateChange().Raise(mode);
}

bool GlobalVariable::AutoCollect() { return S().autoCollect; }
void GlobalVariable::SetAutoCollect(bool on) { S().autoCollect = on; }
bool GlobalVariable::IsConfirmClick() { return S().isConfirmClick; }
void GlobalVariable::SetIsConfirmClick(bool on) { S().isConfirmClick = on; }

bool GlobalVariable::IsMiracleItem(int32_t id)
{
    static constexpr int32_t all[] = {20118, 20212, 20311, 20412, 20512, 20611, 20709, 20811, 20911, 21009, 21106,
                                      21309, 21441, 21513, 21610, 21710, 30109, 30209, 30309, 60102, 60204, 60303,
                                      60408, 60502, 60604, 60704, 60803, 60905, 61003, 61104, 61208, 61311, 61406,
                                      61502, 61705, 61802, 61905, 62005, 62108, 62208, 62306};
    return std::ranges::binary_search(all, id);
}

GameProto::Player_data GlobalVariable::GetGPPlayerData()
{
    GameProto::Player_data player;
    player.set_name("********");
    return player;
}
