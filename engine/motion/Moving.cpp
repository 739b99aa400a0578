#include "engine/motion/Moving.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

namespace {

struct State {
    std::array<std::vector<Moving*>, 3> all;  // indexed by kind; those no longer active are null until the next step
};
PerGame<State> S;

}  // namespace

void Moving::Enter()
{
    if (std::exchange(entered, true)) return;
    S().all[size_t(kind)].push_back(this);
}

void Moving::Leave()
{
    if (!std::exchange(entered, false)) return;
    std::replace(S().all[size_t(kind)].begin(), S().all[size_t(kind)].end(), this, static_cast<Moving*>(nullptr));
}

void Moving::Step()
{
    const double seconds = Time::Delta();
    for (auto& kind : S().all) {
        std::erase(kind, nullptr);
        for (size_t i = 0, count = kind.size(); i < count; i++) {
            if (kind[i]) Guard("an animation", [&] { kind[i]->Advance(seconds); });
        }
    }
}

}  // namespace engine
