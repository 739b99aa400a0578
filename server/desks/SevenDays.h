#pragma once

class Visit;

namespace seven_days {

// Sends letters with the presents that the player earned in past events and did not take.
void SendWhatWasLeft(Visit& visit);

}  // namespace seven_days
