#include "bench/Compare.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Tweens.h"

using namespace engine;

namespace {

void Tweening()
{
    constexpr int count = 1000;
    struct Bare {
        double time = 0, seconds = 1e6;
        float from = 0, to = 1, value = 0;
        Ease ease;
    };
    struct Thing : Owner {
        float value = 0;
    };
    static constexpr Property<Thing, float> Value{[](const Thing& t) { return t.value; },
                                                  [](Thing& t, const float& v) { t.value = v; }};
    Game game;
    std::vector<Thing> things(count);
    std::vector<Bare> bare(count);
    for (int i = 0; i < count; i++) {
        bare[i].ease = Ease(i % int(EaseNames().size()));
        Tweens::To(&things[i], Value, 1, 1e6f).Ease(bare[i].ease);
    }
    bench::Compare(
        "1,000 tweens", 4,
        [] {
            Time::BeginFrame(1);
            Tweens::Step();
        },
        [&] {
            for (Bare& one : bare) {
                one.time += 1;
                one.value = float(one.from + (one.to - one.from) * Eased(one.ease, one.time / one.seconds));
            }
            bench::Use(bare.data());
        });
}

const bench::Rows rows(Tweening);

}  // namespace
