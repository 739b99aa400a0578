#pragma once
#include <deque>
#include <string>
#include <utility>
#include <vector>

// Whom an event is meant for.
enum class ReportTo { Analytics, Attribution, Platform };

struct ReportedEvent {
    ReportTo to;
    std::string name;
    std::vector<std::pair<std::string, std::string>> values;

    bool operator==(const ReportedEvent&) const = default;
};

// Where all ends that the game tells of its players. It stays in this process: there is no service behind it, only the
// latest events for whoever tests or looks into the game.
class ReportedEvents {
public:
    static constexpr size_t kept = 1000;

    static void Add(ReportedEvent event);
    static const std::deque<ReportedEvent>& Latest();
};
