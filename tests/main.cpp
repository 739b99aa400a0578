#include <gtest/gtest.h>

#include "tests/Runner.h"
#include "tests/TestLog.h"

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    if (GTEST_FLAG_GET(filter) == "*" && !GTEST_FLAG_GET(list_tests)) return RunTests(argc > 1 ? argv[1] : "");
    // With GoogleTest's own filter the tests run in this process, which suits a debugger.
    TestLog::Watch();
    return RUN_ALL_TESTS();
}
