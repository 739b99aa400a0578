#pragma once
#include <cstdint>

class Visit;

namespace festivals {

// A glory pass for the festival that is on: 1 the normal one, 2 the one that brings levels too. It may be paid for when
// the festival is over, and is good for that one all the same.
bool IsPassSold(Visit& visit);
void NotePass(Visit& visit, uint32_t ticket);
void ActivatePass(Visit& visit, uint32_t ticket, uint32_t pass);

// What the player had earned in festivals that are over, and has not taken, comes by letter.
void SendWhatWasLeft(Visit& visit);

}  // namespace festivals
