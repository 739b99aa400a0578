#include "game/map/entities/JobTimer.h"

#include <algorithm>
#include <cmath>

#include "game/core/TimerMgr.h"

void JobTimer::Open(float seconds)
{
    id = TimerMgr::OpenOneTimerWithSecond(seconds, engine::Alive(this, [this] {
                                              Stop();
                                              ended();
                                          }));
    TimerMgr::FollowGame(id);
}

void JobTimer::Start(float seconds)
{
    Stop();
    Open(seconds);
}

void JobTimer::Stop()
{
    if (IsOpen()) TimerMgr::CloseOneTimer(id);
    CancelAll();  // cancels the callback of a countdown that has ended in this frame
    id = 0;
    paused = noted = 0;
}

void JobTimer::Pause()
{
    if (!IsOpen()) return;
    float left = TimeLeft();
    Stop();
    paused = left;
}

void JobTimer::Resume()
{
    if (paused > 0 && !IsOpen()) Open(std::exchange(paused, 0.f));
}

void JobTimer::Note()
{
    if (IsOpen()) noted = TimeLeft();
}

bool JobTimer::IsOpen() const { return id != 0 && TimerMgr::IsTimerOpen(id); }

float JobTimer::TimeLeft() const
{
    // The clock may be corrected while the game reconnects, and no timer ends then. An overdue timer is not over yet.
    constexpr float least = 0.001f;
    if (IsOpen()) return std::max(TimerMgr::GetRemainTimeToFloat(id), least);
    return paused > 0 ? paused : noted;
}

int32_t JobTimer::SecondsLeft() const { return int32_t(std::ceil(TimeLeft())); }
