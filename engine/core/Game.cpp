#include "engine/core/Game.h"

#include <cstdio>
#include <cstdlib>

namespace engine {

Game::~Game()
{
    // Each call includes the earlier stages, because destructors may have created their states again.
    End(Ends::First, Ends::First);
    End(Ends::First, Ends::WithScene);
    ending = true;
    End(Ends::First, Ends::WithPlayer);
    ending = false;
}

// Destroys the states of these stages, the latest first, including those that a destructor makes anew meanwhile.
void Game::End(Ends first, Ends last)
{
    for (Slot** at = &latest; *at;) {
        Slot* slot = *at;
        if (slot->when < first || slot->when > last) {
            at = &slot->next;
            continue;
        }
        *at = slot->next;
        slot->end(*slot);
        at = &latest;
    }
}

void Game::Enter(Slot& slot)
{
    if (ending) {
        std::fputs("A manager's state was used while the game was ending.\n", stderr);
        std::abort();
    }
    slot.next = latest;
    latest = &slot;
}

}  // namespace engine
