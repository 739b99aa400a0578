#include "engine/core/Owner.h"

#include "engine/core/Routine.h"

namespace engine {

Owner::~Owner()
{
    CancelAll();
    freeSlots.push_back(slot);
}

uint32_t Owner::TakeSlot()
{
    if (freeSlots.empty()) {
        lives.push_back(1);
        return uint32_t(lives.size() - 1);
    }
    uint32_t slot = freeSlots.back();
    freeSlots.pop_back();
    return slot;
}

RoutineHandle Owner::Run(Routine routine) { return Routines::Run(this, std::move(routine)); }

}  // namespace engine
