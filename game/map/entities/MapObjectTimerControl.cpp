#include "game/map/entities/MapObjectTimerControl.h"

#include "engine/core/Game.h"
#include "engine/core/Owner.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/storage/PlayerProfile.h"

namespace {

struct State : engine::Owner {
    // When the player left the island, in ms of the server's clock. Empty while he is there.
    std::optional<int64_t> leftAt;
    int32_t integrationTime = 0;
};
engine::PerGame<State> S;

int32_t SecondsAway() { return int32_t(std::max<int64_t>(TimerMgr::GetMillisecond() - *S().leftAt, 0) / 1000); }

// Called when the game mode changes, before anything of the new map is built.
void MeasureTimeAway(GameState)
{
    State& s = S();
    if (!OnIsland()) {
        if (!s.leftAt) s.leftAt = TimerMgr::GetMillisecond();
        return;
    }
    if (!s.leftAt) return;
    s.integrationTime = SecondsAway();
    s.leftAt.reset();
    Debug::LogFormat("获取到了大本营外时间：{0}", s.integrationTime);
}

}  // namespace

void MapObjectTimerControl::LoadTimerValue()
{
    State& s = S();
    s.CancelAll();
    s.leftAt = TimerMgr::GetMillisecond() - int64_t(PlayerProfile::LoadTimerControlValue()) * 1000;
    GlobalVariable::Event_GameStateChange().Add(&s, MeasureTimeAway);
}

void MapObjectTimerControl::SaveRemainTime()
{
    if (S().leftAt) PlayerProfile::SaveTimerControlValue(SecondsAway());
}

void MapObjectTimerControl::Init()
{
    S().integrationTime = 0;
    PlayerProfile::SaveTimerControlValue(0);
}

int32_t MapObjectTimerControl::IntegrationTime() { return S().integrationTime; }
