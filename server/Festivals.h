#pragma once
#include <cstdint>

class Visit;

namespace festivals {

// The glory pass has been paid for: 1 the normal one, 2 the one that brings levels too.
void ActivatePass(Visit& visit, uint32_t pass);

// What the player had earned in festivals that are over, and has not taken, comes by letter.
void SendWhatWasLeft(Visit& visit);

}  // namespace festivals
