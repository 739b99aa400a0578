#include "tests/TestLog.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "tests/QuietDay.h"

using namespace engine;

namespace {
std::vector<LogLine> lines;
std::vector<std::string> expected;

class Watcher : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override
    {
        // With the same seed a test gets the same random numbers, whichever tests ran before it.
        std::string name = std::string(test.test_suite_name()) + "." + test.name();
        Random::SteerSeeds(uint64_t(GTEST_FLAG_GET(random_seed)) << 32 ^ std::hash<std::string>()(name));
        Time::SetLocal(quietDay, 0);
        Log::Keep(true);
        Log::TakeKept();
        lines.clear();
        expected.clear();
    }

    void OnTestEnd(const testing::TestInfo&) override
    {
        std::vector<std::string> missing = expected;
        for (const LogLine& line : TestLog::Lines()) {
            if (line.level != LogLevel::Exception) continue;
            auto matches = [&](const std::string& text) { return line.text.find(text) != line.text.npos; };
            if (std::none_of(expected.begin(), expected.end(), matches))
                ADD_FAILURE() << "unexpected exception in the log: " << line.text;
            std::erase_if(missing, matches);
        }
        for (const std::string& text : missing) ADD_FAILURE() << "no exception in the log contains: " << text;
    }
};
}  // namespace

const std::vector<LogLine>& TestLog::Lines()
{
    for (LogLine& line : Log::TakeKept()) lines.push_back(std::move(line));
    return lines;
}

bool TestLog::Contains(std::string_view text)
{
    return std::any_of(Lines().begin(), Lines().end(),
                       [&](const LogLine& line) { return line.text.find(text) != line.text.npos; });
}

void TestLog::Watch() { testing::UnitTest::GetInstance()->listeners().Append(new Watcher); }

void ExpectException(std::string text) { expected.push_back(std::move(text)); }
