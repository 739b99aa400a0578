#include "bench/Compare.h"
#include "engine/core/Event.h"
#include "engine/core/Game.h"

using namespace engine;

namespace {
struct State {
    int value = 1;
};
PerGame<State> S;
State bareState;

struct Thing : Owner {
    int value = 1;
};

void Events()
{
    int sum = 0;
    Owner owner;
    Event<int> event;
    std::vector<std::function<void(int)>> functions;
    for (int i = 0; i < 8; i++) {
        event.Add(&owner, [&sum](int n) { sum += n; });
        functions.push_back([&sum](int n) { sum += n; });
    }
    bench::Compare(
        "an event with 8 handlers", 2, [&] { event.Raise(1); },
        [&] {
            for (auto& function : functions) function(1);
        });
    bench::Use(sum);
}

void Reads()
{
    Game game;
    std::vector<Thing> things(1000);
    std::vector<Ref<Thing>> references;
    std::vector<Thing*> pointers;
    for (Thing& thing : things) references.push_back(&thing), pointers.push_back(&thing);

    auto sumOf = [](const auto& all) {
        return [&all] {
            int sum = 0;
            for (const auto& thing : all) bench::Use(sum += thing->value);
        };
    };
    bench::Compare("reads through Ref", 3, sumOf(references), sumOf(pointers));

    bench::Compare(
        "reads of PerGame state", 3,
        [] {
            for (int i = 0; i < 1000; i++) bench::Use(S().value);
        },
        [] {
            for (int i = 0; i < 1000; i++) bench::Use(bareState.value);
        });
}

const bench::Rows rows([] {
    Events();
    Reads();
});
}  // namespace
