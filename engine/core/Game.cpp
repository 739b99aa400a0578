#include "engine/core/Game.h"

#include <cstdio>
#include <cstdlib>

namespace engine {

Game::~Game()
{
    ending = true;
    while (latest) {
        Slot* slot = latest;
        latest = slot->next;
        slot->end(*slot);
    }
    ending = false;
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
