#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"

// The log as the running test sees it. An exception in it that the test did not expect fails the test: the game itself
// survives such failures and would hide them.
class TestLog {
public:
    static const std::vector<engine::LogLine>& Lines();
    static bool Contains(std::string_view text);

    // Called once in a process that runs tests: from then on each begins with an empty log.
    static void Watch();
};

// Allows the running test exceptions whose log line contains the text, and demands at least one.
void ExpectException(std::string text);
