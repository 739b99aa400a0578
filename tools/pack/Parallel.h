#pragma once
#include <functional>

namespace pack {

// Calls work(0) to work(count - 1) on all cores. If several calls throw, the caller gets the exception of the lowest
// number, so that the same mistake always gives the same message.
void Parallel(int count, const std::function<void(int)>& work);

}  // namespace pack
