#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"

// The log of the running test. A logged exception that the test did not expect fails the test, because the game itself
// catches exceptions and goes on.
class TestLog {
public:
    static const std::vector<engine::LogLine>& Lines();
    static bool Contains(std::string_view text);

    // Called once in each process that runs tests. From then on each test begins with an empty log.
    static void Watch();
};

// Lets the running test log exceptions whose line contains the text. The test fails unless it logs at least one.
void ExpectException(std::string text);
