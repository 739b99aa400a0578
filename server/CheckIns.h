#pragma once

class Visit;

namespace check_ins {

// The gems that a newcomer has saved, and not taken on the last day of his week, come by letter.
void SendWhatWasSaved(Visit& visit);

}  // namespace check_ins
