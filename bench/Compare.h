#pragma once
#include <functional>
#include <string_view>

// Measures what the engine costs. Each row times the engine's way of doing something and the bare work that any program
// would need for it, and prints how many times longer the engine takes, beside the goal.
namespace bench {

// Runs both in turn, several times. The shortest times count, because other programs on the machine can only make them
// longer.
void Compare(std::string_view what, double goal, const std::function<void()>& ours, const std::function<void()>& bare);

// Compares the shortest time of the work with a limit that the player would notice.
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
