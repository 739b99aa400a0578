#pragma once
#include <functional>
#include <string_view>

// What the engine's comfort costs: each row runs our way of doing something and the bare work that no program could
// avoid, and prints how many times longer ours takes, beside the goal.
namespace bench {

// Rounds of each in turn, whose shortest ones count: whatever else the machine does can only make them longer.
void Compare(std::string_view what, double goal, const std::function<void()>& ours, const std::function<void()>& bare);

// The shortest round against a time that the player would notice.
void Within(std::string_view what, double milliseconds, const std::function<void()>& work);

// Makes the compiler believe that the value is used.
template <class T>
void Use(const T& value)
{
    asm volatile("" : : "r,m"(value) : "memory");
}

// At the end of a file: static const bench::Rows rows([] { ...; bench::Compare(...); });
struct Rows {
    explicit Rows(void (*measure)());
};

// Measures the rows whose name contains the text. Returns how many took longer than their goal times the leeway.
int MeasureAll(std::string_view text, double leeway);

}  // namespace bench
