#pragma once
#include <functional>
#include <string>
#include <vector>

struct FAQData;

// What the web server has to tell players at the start of the game, asked for once in a run.
class AnnouncementModel {
public:
    // Calls back when the server has answered, well or not: the game goes on without news. Asked again meanwhile, it
    // calls only the later one.
    static void Init(std::function<void()> initCallback);

    static bool Initialized();  // there was an answer; an unreadable one is asked for again
    static bool HasAnnouncement();
    static const std::vector<FAQData>& AnnouncementDataList();
};
