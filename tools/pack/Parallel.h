#pragma once
#include <functional>

namespace pack {

// Calls work(0) to work(count - 1) on all cores. The failure with the lowest number goes on to the caller, so that the
// same mistake always gives the same complaint.
void Parallel(int count, const std::function<void(int)>& work);

}  // namespace pack
