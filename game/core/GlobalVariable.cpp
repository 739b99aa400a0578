#include "game/core/GlobalVariable.h"

#include <game_data.pb.h>

#include "engine/core/Game.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

namespace {

struct State {
    GameState gameState = GameState::MainSceneMode;
    engine::Event<GameState> gameStateChange;
    bool autoCollect = true;
    bool isConfirmClick = false;
};
engine::PerGame<State> S;

}  // namespace

::GameState GlobalVariable::GameState() { return S().gameState; }

void GlobalVariable::SetGameState(::GameState mode)
{
    S().gameState = mode;
    S().gameStateChange.Raise(mode);
}

engine::Event<::GameState>& GlobalVariable::Event_GameStateChange() { return S().gameStateChange; }

bool GlobalVariable::AutoCollect() { return S().autoCollect; }
void GlobalVariable::SetAutoCollect(bool on) { S().autoCollect = on; }
bool GlobalVariable::IsConfirmClick() { return S().isConfirmClick; }
void GlobalVariable::SetIsConfirmClick(bool on) { S().isConfirmClick = on; }

GameProto::Player_data GlobalVariable::GetGPPlayerData()
{
    GameProto::Player_data player;
    player.set_name("********");
    return player;
}

void GlobalVariable::ShowLinkServer(LinkServerData what) { UIMgr::ShowUI(UIDef::LinkServerUI, std::move(what)); }

void GlobalVariable::HideLinkServer()
{
    if (UIMgr::IsOpen(UIDef::LinkServerUI)) UIMgr::HideUI(UIDef::LinkServerUI);
}
