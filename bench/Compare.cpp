#include "bench/Compare.h"

#include <cstdio>

namespace {
std::string_view wanted;
int missed = 0;

std::vector<void (*)()>& AllRows()
{
    static std::vector<void (*)()> rows;
    return rows;
}

double Seconds(const std::function<void()>& work, int times)
{
    auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < times; i++) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

double Median(std::vector<double> values)
{
    auto middle = values.begin() + std::ptrdiff_t(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

void Print(std::string_view what, double took, double goal, const char* unit)
{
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
    // Long enough for the clock, and the first calls warm both up.
    ours();
    int times = 1;
    while (Seconds(bare, times) < 0.005) times *= 2;

    std::vector<double> oursTook, bareTook;
    for (int round = 0; round < 10; round++) {
        oursTook.push_back(Seconds(ours, times));
        bareTook.push_back(Seconds(bare, times));
    }
    Print(what, Median(oursTook) / Median(bareTook), goal, "");
}

void bench::Within(std::string_view what, double milliseconds, const std::function<void()>& work)
{
    if (what.find(wanted) == what.npos) return;
    work();
    std::vector<double> took;
    for (int round = 0; round < 10; round++) took.push_back(Seconds(work, 1) * 1000);
    Print(what, Median(took), milliseconds, " ms");
}

int bench::MeasureAll(std::string_view text)
{
    wanted = text;
    for (auto measure : AllRows()) measure();
    return missed;
}
