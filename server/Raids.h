#pragma once
class Visit;

namespace raids {

// Now and then somebody raids an island while its player is away, and he finds out at his next login.
void PlayerIsBack(Visit& visit);

}  // namespace raids
