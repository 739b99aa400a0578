#include "game/analytics/ReportedEvents.h"

#include "engine/core/Game.h"

namespace {
engine::PerGame<std::deque<ReportedEvent>> latest;
}

void ReportedEvents::Add(ReportedEvent event)
{
    latest().push_back(std::move(event));
    if (latest().size() > maxKept) latest().pop_front();
}

const std::deque<ReportedEvent>& ReportedEvents::Latest() { return latest(); }
