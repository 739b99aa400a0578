#include "game/map/tiles/Timeline.h"

#include <utility>

void Timeline::PushChanges(std::shared_ptr<const Step> change)
{
    if (change->empty()) return;
    changes.resize(applied);
    changes.push_back(std::move(change));
    applied++;
}

Timeline::Step Timeline::Undo() { return CanUndo() ? *changes[--applied] : Step(); }

Timeline::Step Timeline::Redo() { return CanRedo() ? *changes[applied++] : Step(); }
