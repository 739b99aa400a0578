#pragma once
class Visit;

namespace raids {

// Called at a login. If the player was away long enough, a simulated player may have raided the island meanwhile.
void RaidWhileAway(Visit& visit);

}  // namespace raids
