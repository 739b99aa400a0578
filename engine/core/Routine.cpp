#include "engine/core/Routine.h"
namespace engine {
Routine::~Routine() {}
RoutineHandle Routines::Run(const Owner*, Routine) { return {}; }
}  // namespace engine
