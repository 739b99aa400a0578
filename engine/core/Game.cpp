#include "engine/core/Game.h"

#include <cstdio>
#include <cstdlib>

namespace engine {

Game::~Game()
{
    End(Ends::First, Ends::First);
    End(Ends::First, Ends::WithScene);
    ending = true;
    End(Ends::First, Ends::WithPlayer);
    ending = false;
}

// What is made anew by the last calls of an earlier stage ends here too.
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
