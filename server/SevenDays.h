#pragma once

class Visit;

namespace seven_days {

// Sends a letter with the great prize of a past event if the player earned it and did not take it.
void SendWhatWasLeft(Visit& visit);

}  // namespace seven_days
