#pragma once

class Visit;

namespace check_ins {

// Sends letters with the gems and the welcome presents that the player did not take in the first week.
void SendWhatWasSaved(Visit& visit);

// Sends a letter with the prizes for check-ins that the player earned in past calendars and did not take.
void SendWhatWasLeft(Visit& visit);

}  // namespace check_ins
