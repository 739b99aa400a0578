#pragma once
#include <functional>

#include "engine/core/Routine.h"

// Runs routines for code that has no component or other owner to run them. They survive every change of scene and stop
// only when the game ends.
class RoutineUtil {
public:
    static engine::RoutineHandle DoRoutine(engine::Routine routine, std::function<void()> finished = {});
};
