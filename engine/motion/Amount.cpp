#include "engine/motion/Amount.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"

namespace engine {

float Amount::Choose(Random& random, float time) const
{
    switch (kind) {
        case Kind::Constant:
            return high;
        case Kind::Between:
            return random.Float(low, high);
        default:
            return curve.At(time);
    }
}

bool ReadField(std::string_view text, Amount& value)
{
    Amount read;
    if (text.find(':') != text.npos) {
        read.kind = Amount::Kind::Curve;
        if (!ReadField(text, read.curve)) return false;
    } else {
        const size_t dots = text.find("..");
        const auto low = text::ToDouble(text.substr(0, dots));
        const auto high = dots == text.npos ? low : text::ToDouble(text.substr(dots + 2));
        if (!low || !high) return false;
        read.kind = dots == text.npos ? Amount::Kind::Constant : Amount::Kind::Between;
        read.low = float(*low);
        read.high = float(*high);
    }
    value = std::move(read);
    return true;
}

std::string WriteField(const Amount& value)
{
    switch (value.kind) {
        case Amount::Kind::Constant:
            return ToText(value.high);
        case Amount::Kind::Between:
            return Format("{0}..{1}", value.low, value.high);
        default:
            return WriteField(value.curve);
    }
}

}  // namespace engine
