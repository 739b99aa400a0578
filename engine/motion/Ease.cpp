#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

namespace {

enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic };
enum Way { In, Out, InOut };

// The In form of a family; Out and InOut are made from it by mirroring. For InOut, Back overshoots further and Elastic
// swings more slowly.
double EaseIn(Family family, double x, bool inOut)
{
    switch (family) {
        case Sine:
            return 1 - std::cos(x * std::numbers::pi / 2);
        case Quad:
            return x * x;
        case Cubic:
            return x * x * x;
        case Quart:
            return x * x * x * x;
        case Quint:
            return x * x * x * x * x;
        case Expo:
            return std::exp2(10 * (x - 1));
        case Circ:
            return 1 - std::sqrt(1 - x * x);
        case Back: {
            const double swing = inOut ? 1.70158 * 1.525 : 1.70158;
            return x * x * ((swing + 1) * x - swing);
        }
        case Elastic: {
            const double period = inOut ? 0.3 * 1.5 : 0.3;
            return -std::exp2(10 * (x - 1)) * std::sin((x - 1 - period / 4) * 2 * std::numbers::pi / period);
        }
    }
    return x;
}

}  // namespace

double Eased(Ease ease, double time)
{
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    // After Linear, Ease has three members for each Family, in the order of Way.
    const int number = int(ease) - 1;
    const Family family = Family(number / 3);
    switch (Way(number % 3)) {
        case In:
            return EaseIn(family, time, false);
        case Out:
            return 1 - EaseIn(family, 1 - time, false);
        default:
            return time < 0.5 ? EaseIn(family, 2 * time, true) / 2 : 1 - EaseIn(family, 2 - 2 * time, true) / 2;
    }
}

std::span<const std::string_view> EaseNames()
{
    static constexpr std::string_view names[] = {
        "Linear",    "InSine",     "OutSine",    "InOutSine", "InQuad",    "OutQuad",    "InOutQuad",
        "InCubic",   "OutCubic",   "InOutCubic", "InQuart",   "OutQuart",  "InOutQuart", "InQuint",
        "OutQuint",  "InOutQuint", "InExpo",     "OutExpo",   "InOutExpo", "InCirc",     "OutCirc",
        "InOutCirc", "InBack",     "OutBack",    "InOutBack", "InElastic", "OutElastic", "InOutElastic"};
    static_assert(std::size(names) == size_t(Ease::InOutElastic) + 1);
    return names;
}

bool ReadField(std::string_view text, Ease& value)
{
    const auto at = std::find(EaseNames().begin(), EaseNames().end(), text);
    if (at == EaseNames().end()) return false;
    value = Ease(at - EaseNames().begin());
    return true;
}

std::string WriteField(Ease value) { return std::string(EaseNames()[size_t(value)]); }

}  // namespace engine
