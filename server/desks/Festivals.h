#pragma once
#include <cstdint>

class Visit;

namespace festivals {

// The purchase of a glory pass for the festival that is on. Pass 1 is the normal one, pass 2 also brings levels.
// NotePass notes for which festival the ticket was made, because its payment may arrive when that festival is over.
bool IsPassSold(Visit& visit);
void NotePass(Visit& visit, uint32_t ticket);
void ActivatePass(Visit& visit, uint32_t ticket, uint32_t pass);

// Sends letters with the rewards that the player earned in past festivals and did not take.
void SendWhatWasLeft(Visit& visit);

}  // namespace festivals
