#pragma once

class Visit;

namespace check_ins {

// Sends a letter with the gems that the player saved up in the first week but did not take on its last day.
void SendWhatWasSaved(Visit& visit);

// Sends a letter with the prizes for check-ins that the player earned in past calendars and did not take.
void SendWhatWasLeft(Visit& visit);

}  // namespace check_ins
