#pragma once
#include <functional>
#include <vector>

struct FAQData;

// Answers to common questions, fetched from the web server when a player first wants to read them.
class FAQModel {
public:
    // Calls back once they are there, and not when there was no readable answer: the next call asks again. One at a
    // time; what is called meanwhile does nothing.
    static void Init(std::function<void()> initCallback);

    static bool Initialized();
    static const std::vector<FAQData>& FaqDataList();
};
