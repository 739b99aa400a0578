#pragma once
#include <deque>
#include <string>
#include <utility>
#include <vector>

// The service for which an event is meant.
enum class ReportTo { Analytics, Attribution, Platform };

struct ReportedEvent {
    ReportTo to;
    std::string name;
    std::vector<std::pair<std::string, std::string>> values;

    bool operator==(const ReportedEvent&) const = default;
};

// Collects all events that the game reports about its players. No service receives them: this process keeps the latest
// ones for tests and developers.
class ReportedEvents {
public:
    static constexpr size_t maxKept = 1000;

    static void Add(ReportedEvent event);
    static const std::deque<ReportedEvent>& Latest();
};
