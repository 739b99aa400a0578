#include "game/core/RoutineUtil.h"

#include "engine/core/Game.h"

namespace {

engine::PerGame<engine::Owner, engine::Ends::First> host;

engine::Routine RunThenCall(engine::Routine routine, std::function<void()> finished)
{
    co_await std::move(routine);
    if (finished) finished();
}

}  // namespace

engine::RoutineHandle RoutineUtil::DoRoutine(engine::Routine routine, std::function<void()> finished)
{
    return host->Run(RunThenCall(std::move(routine), std::move(finished)));
}
