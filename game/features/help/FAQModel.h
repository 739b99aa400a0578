#pragma once
#include <functional>
#include <vector>

struct FAQData;

// Common questions and their answers, fetched from the web server when the player first opens their window.
class FAQModel {
public:
    // Calls back once the texts have come. When the request fails the callback never runs, and the next call asks
    // again. Does nothing when the texts are there already or are being fetched, or after an empty answer.
    static void Init(std::function<void()> initCallback);

    static bool Initialized();
    static const std::vector<FAQData>& FaqDataList();
};
