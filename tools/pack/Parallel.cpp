#include "tools/pack/Parallel.h"

#include <atomic>
#include <exception>
#include <thread>
#include <vector>

namespace pack {

void Parallel(int count, const std::function<void(int)>& work)
{
    std::atomic<int> next = 0;
    std::vector<std::exception_ptr> failures(count);
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
            threads.emplace_back([&] {
                for (int at = next++; at < count; at = next++) {
                    try {
                        work(at);
                    } catch (...) {
                        failures[at] = std::current_exception();
                    }
                }
            });
        }
    }
    for (const std::exception_ptr& failure : failures) {
        if (failure) std::rethrow_exception(failure);
    }
}

}  // namespace pack
