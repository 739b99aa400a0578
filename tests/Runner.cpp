#include "tests/Runner.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <iomanip>
#include <iostream>
#include <random>
#include <system_error>

#include "tests/TestLog.h"

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

namespace {
// The most time that a test may take, or the work between two tests.
#ifdef SANITIZED
constexpr auto TimeLimit = 300s;
#else
const auto TimeLimit = std::getenv("PICTURES") ? 300s : 60s;
#endif

enum class State { Waiting, Running, Passed, Failed };

struct Test {
    const testing::TestInfo* info;
    std::string name;
    State state = State::Waiting;
    std::chrono::duration<double> lasted{};
};

// What a process of tests reports to its parent when a test begins or ends. The process is a fork of the parent, so the
// pointer is valid in both. The report is short enough that a pipe never splits it.
struct Report {
    Test* test;
    State state;
    off_t outputSize;
};

// A signal handler that prints where a test has crashed.
void PrintCalls(int signal)
{
    std::signal(signal, SIG_DFL);
    alarm(5);  // ends the process if a damaged heap makes this function hang
    std::string calls = engine::Log::Stack();
    std::cout << calls.substr(0, calls.find("\nvoid testing::")) << std::endl;
    std::raise(signal);
}

class Reporter : public testing::EmptyTestEventListener {
public:
    Reporter(const std::vector<Test*>& tests, int pipe) : pipe(pipe)
    {
        for (Test* test : tests) byInfo[test->info] = test;
    }
    void OnTestSuiteStart(const testing::TestSuite& suite) override
    {
        // A failure while the suite is set up counts for its first test.
        int first = 0;
        while (!suite.GetTestInfo(first)->should_run()) first++;
        Send(*suite.GetTestInfo(first), State::Running);
    }
    void OnTestStart(const testing::TestInfo& info) override { Send(info, State::Running); }
    void OnTestEnd(const testing::TestInfo& info) override
    {
        Send(info, info.result()->Failed() ? State::Failed : State::Passed);  // a skipped test counts as passed
    }

private:
    void Send(const testing::TestInfo& info, State state)
    {
        std::cout.flush();
        std::fflush(stdout);
        Report report{byInfo.at(&info), state, lseek(STDOUT_FILENO, 0, SEEK_END)};
        if (write(pipe, &report, sizeof(report)) != sizeof(report)) _exit(EXIT_FAILURE);
    }

    std::unordered_map<const testing::TestInfo*, Test*> byInfo;
    const int pipe;
};

void Check(bool success, const char* what)
{
    if (!success) throw std::system_error(errno, std::generic_category(), what);
}

// One core's part of the tests, and the process that runs them. Their output goes to a file, of which only the parts of
// failing tests are shown.
class Share {
public:
    explicit Share(std::vector<Test*> tests) : tests(std::move(tests)), output(std::tmpfile())
    {
        Check(output, "temporary file");
        Check(fcntl(fileno(output), F_SETFL, O_APPEND) == 0, "temporary file");
        Start();
    }

    int Pipe() const { return pipe; }  // brings the reports; -1 when no process is running
    int OtherFailures() const { return otherFailures; }

    void Read()
    {
        Report report;
        if (read(pipe, &report, sizeof(report)) != sizeof(report)) return End();
        advanced = true;
        Test& test = *report.test;
        test.state = report.state;
        if (report.state == State::Running) {
            running = &test;
        } else {
            running = nullptr;
            test.lasted = Clock::now() - heard;
            if (report.state == State::Failed) PrintFailure(test.name, report.outputSize);
        }
        outputShown = report.outputSize;
        heard = Clock::now();
        workedBefore = Worked();
    }

    // The limit counts processor time, because on a busy machine a test may wait for a core. A test that only waits is
    // stopped after five times the limit.
    void StopIfLate()
    {
        if (pipe < 0 || late) return;
        if (Worked() - workedBefore < TimeLimit && Clock::now() - heard < 5 * TimeLimit) return;
        late = true;
        kill(process, SIGKILL);
    }

private:
    // The processor time that the process has used.
    std::chrono::nanoseconds Worked() const
    {
        clockid_t clock;
        timespec time{};
        if (clock_getcpuclockid(process, &clock) == 0) clock_gettime(clock, &time);
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    }

    void Start()
    {
        int ends[2];
        Check(pipe2(ends, O_CLOEXEC) == 0, "pipe");
        std::cout.flush();
        process = fork();
        Check(process >= 0, "fork");
        if (process == 0) Work(ends[1]);
        close(ends[1]);
        pipe = ends[0];
        heard = Clock::now();
        workedBefore = {};
    }

    [[noreturn]] void Work(int reports)
    {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        dup2(fileno(output), STDOUT_FILENO);
        dup2(fileno(output), STDERR_FILENO);
        for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) std::signal(signal, PrintCalls);
        std::string filter;
        for (const Test* test : tests) {
            if (test->state == State::Waiting) filter += test->name + ":";
        }
        GTEST_FLAG_SET(filter, filter);
        testing::UnitTest::GetInstance()->listeners().Append(new Reporter(tests, reports));
        // GoogleTest calls the listeners in reverse order when a test ends. TestLog is added after the reporter, so it
        // can still fail the test before the reporter sends the result.
        TestLog::Watch();
        // Failed tests are reported already, so the process ends with 0 in spite of them. Any other exit code means
        // that something outside of a test has failed.
        int result = RUN_ALL_TESTS();
        std::exit(testing::UnitTest::GetInstance()->failed_test_count() > 0 ? EXIT_SUCCESS : result);
    }

    // Called when the process has ended. If a test has crashed it, a new process runs the remaining tests.
    void End()
    {
        close(std::exchange(pipe, -1));
        int status = 0;
        waitpid(process, &status, 0);
        std::string how = "ended with code " + std::to_string(WEXITSTATUS(status));
        if (WIFSIGNALED(status)) how = std::string("crashed: ") + strsignal(WTERMSIG(status));
        if (std::exchange(late, false)) how = "took over " + std::to_string(TimeLimit.count()) + " s";

        struct stat file;
        Check(fstat(fileno(output), &file) == 0, "temporary file");
        if (running) {
            running->state = State::Failed;
            running->lasted = Clock::now() - heard;
            PrintFailure(running->name + " " + how, file.st_size);
        } else if (status != 0) {
            otherFailures++;
            PrintFailure("outside of a test: the process " + how, file.st_size);
        }
        running = nullptr;
        outputShown = file.st_size;
        bool left = std::any_of(tests.begin(), tests.end(), [](Test* test) { return test->state == State::Waiting; });
        if (left && std::exchange(advanced, false)) Start();
    }

    void PrintFailure(const std::string& what, off_t outputEnd) const
    {
        std::string text(size_t(outputEnd - outputShown), '\0');
        text.resize(size_t(std::max<ssize_t>(0, pread(fileno(output), text.data(), text.size(), outputShown))));
        std::cout << "FAILED " << what << "\n" << text << std::endl;
    }

    const std::vector<Test*> tests;
    FILE* const output;
    off_t outputShown = 0;
    pid_t process = 0;
    int pipe = -1;
    Test* running = nullptr;
    Clock::time_point heard;                  // the time of the last report
    std::chrono::nanoseconds workedBefore{};  // processor time up to the last report
    bool advanced = false;                    // whether the present process has reported anything
    bool late = false;
    int otherFailures = 0;
};

std::vector<Test> Find(std::string_view wanted)
{
    std::vector<Test> found;
    const auto& all = *testing::UnitTest::GetInstance();
    for (int s = 0; s < all.total_test_suite_count(); s++) {
        const auto& suite = *all.GetTestSuite(s);
        for (int t = 0; t < suite.total_test_count(); t++) {
            const auto* info = suite.GetTestInfo(t);
            std::string name = std::string(suite.name()) + "." + info->name();
            // A tool is not a test. It runs only with GoogleTest's options --gtest_filter and
            // --gtest_also_run_disabled_tests.
            bool isTool = name.find(".DISABLED_") != name.npos;
            if (!isTool && name.find(wanted) != name.npos) found.push_back({info, std::move(name)});
        }
    }
    return found;
}

void PrintSlowest(std::vector<Test> tests)
{
    std::sort(tests.begin(), tests.end(), [](const Test& a, const Test& b) { return a.lasted > b.lasted; });
    if (tests.size() > 3) tests.resize(3);
    std::cout << "Slowest:" << std::fixed << std::setprecision(2);
    for (const Test& test : tests) std::cout << "  " << test.name << " " << test.lasted.count() << " s";
    std::cout << "\n";
}
}  // namespace

int RunTests(std::string_view wanted)
{
    std::vector<Test> tests = Find(wanted);
    int seed = GTEST_FLAG_GET(random_seed);
    if (seed == 0) seed = int(std::random_device()() % 99999) + 1;
    GTEST_FLAG_SET(random_seed, seed);
    GTEST_FLAG_SET(shuffle, true);
    std::cout << tests.size() << " tests in random order (--gtest_random_seed=" << seed << " repeats it)\n\n";

    std::vector<Test*> order;
    for (Test& test : tests) order.push_back(&test);
    std::shuffle(order.begin(), order.end(), std::mt19937(uint32_t(seed)));
    size_t count = std::min<size_t>(std::max(1u, std::thread::hardware_concurrency()), order.size());
    std::deque<Share> shares;
    for (size_t i = 0; i < count; i++) {
        std::vector<Test*> part;
        for (size_t t = i; t < order.size(); t += count) part.push_back(order[t]);
        shares.emplace_back(std::move(part));
    }

    for (;;) {
        std::vector<pollfd> pipes;
        std::vector<Share*> working;
        for (Share& share : shares) {
            if (share.Pipe() < 0) continue;
            pipes.push_back({share.Pipe(), POLLIN, 0});
            working.push_back(&share);
        }
        if (working.empty()) break;
        poll(pipes.data(), pipes.size(), 1000);
        for (size_t i = 0; i < working.size(); i++) {
            if (pipes[i].revents) working[i]->Read();
            working[i]->StopIfLate();
        }
    }

    size_t passed =
        size_t(std::count_if(tests.begin(), tests.end(), [](const Test& test) { return test.state == State::Passed; }));
    size_t failed = tests.size() - passed;
    for (const Test& test : tests) {
        if (test.state == State::Waiting) std::cout << "FAILED " << test.name << " never ran\n";
    }
    for (const Share& share : shares) failed += size_t(share.OtherFailures());
    if (tests.empty()) std::cout << "No test's name contains \"" << wanted << "\".\n";
    if (!tests.empty()) PrintSlowest(tests);
    std::cout << passed << " passed, " << failed << " failed" << std::endl;
    return failed == 0 && passed > 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
