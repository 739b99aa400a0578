#pragma once
#include <functional>
#include <string>
#include <vector>

struct FAQData;

// The news that the web server has for players, requested once in each run, when the game starts.
class AnnouncementModel {
public:
    // Calls back when the request has ended, also when it has failed: the game starts without news then. A second call
    // before the answer replaces the first one, whose callback never runs.
    static void Init(std::function<void()> initCallback);

    static bool Initialized();  // a valid reply has arrived; until then, each Init sends a request
    static bool HasAnnouncement();
    static const std::vector<FAQData>& AnnouncementDataList();
};
