#include "game/analytics/ReportedEvents.h"

#include "engine/core/Game.h"
#include "game/core/Debug.h"

namespace {
engine::PerGame<std::deque<ReportedEvent>> latest;
}

void ReportedEvents::Add(ReportedEvent event)
{
    Debug::LogFormat("Event {0}", event.name);  // without the values, which may be players' names
    latest().push_back(std::move(event));
    if (latest().size() > maxKept) latest().pop_front();
}

const std::deque<ReportedEvent>& ReportedEvents::Latest() { return latest(); }
