#include "bench/Compare.h"

#include <cfloat>
#include <cstdio>
#include <ctime>

#include "engine/core/Log.h"

namespace {
std::string_view wanted;
double leeway = 1;
int missed = 0;

std::vector<void (*)()>& AllRows()
{
    static std::vector<void (*)()> rows;
    return rows;
}

// The processor time of this program, so that other programs on the machine don't count.
double Seconds(const std::function<void()>& work, int times)
{
    auto begin = std::clock();
    for (int i = 0; i < times; i++) work();
    return double(std::clock() - begin) / CLOCKS_PER_SEC;
}

// Measures in rounds and prints the best result. Each round makes the result more exact, so a row that misses its goal
// gets more rounds.
void Measure(std::string_view what, double goal, const char* unit, const std::function<double()>& round)
{
    constexpr int fewest = 10, most = 100;
    goal *= leeway;
    double took = 0;
    for (int i = 0; i < fewest || (took > goal && i < most); i++) took = round();
    missed += took > goal;
    std::printf("%-50.*s %6.2f%s   goal %5.2f%s%s\n", int(what.size()), what.data(), took, unit, goal, unit,
                took > goal ? "   MISSED" : "");
    std::fflush(stdout);
}
}  // namespace

bench::Rows::Rows(void (*measure)()) { AllRows().push_back(measure); }

void bench::Compare(std::string_view what, double goal, const std::function<void()>& ours,
                    const std::function<void()>& bare)
{
    if (what.find(wanted) == what.npos) return;
    // Repeat the work until it is long enough for the clock. The first calls also fill the caches.
    ours();
    int times = 1;
    while (Seconds(bare, times) < 0.005) times *= 2;

    double oursTook = DBL_MAX, bareTook = DBL_MAX;
    Measure(what, goal, "", [&] {
        oursTook = std::min(oursTook, Seconds(ours, times));
        bareTook = std::min(bareTook, Seconds(bare, times));
        return oursTook / bareTook;
    });
}

void bench::Within(std::string_view what, double milliseconds, const std::function<void()>& work)
{
    if (what.find(wanted) == what.npos) return;
    work();
    double took = DBL_MAX;
    Measure(what, milliseconds, " ms", [&] { return took = std::min(took, Seconds(work, 1) * 1000); });
}

int bench::MeasureAll(std::string_view text, double leeway)
{
    wanted = text;
    ::leeway = leeway;
    engine::Log::SetConsole(false);
    for (auto measure : AllRows()) measure();
    return missed;
}
