#pragma once
#include <functional>

#include "engine/core/Routine.h"

// Runs routines of those who are no component and have no life of their own. They last as long as the game, through
// every change of scene.
class RoutineUtil {
public:
    static engine::RoutineHandle DoRoutine(engine::Routine routine, std::function<void()> finished = {});
};
