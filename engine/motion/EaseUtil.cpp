#include "engine/motion/EaseUtil.h"

#include <algorithm>
#include <iterator>

#include "engine/motion/Ease.h"

namespace engine {
namespace {

constexpr Ease eases[] = {
    Ease::Linear,     Ease::InQuad,  Ease::OutQuad,  Ease::InOutQuad,  Ease::InCubic, Ease::OutCubic,
    Ease::InOutCubic, Ease::InQuart, Ease::OutQuart, Ease::InOutQuart, Ease::InQuint, Ease::OutQuint,
    Ease::InOutQuint, Ease::InSine,  Ease::OutSine,  Ease::InOutSine,  Ease::InExpo,  Ease::OutExpo,
    Ease::InOutExpo,  Ease::InCirc,  Ease::OutCirc,  Ease::InOutCirc,
};
static_assert(std::size(eases) == size_t(EaseType::EaseInOutCirc) + 1);

}  // namespace

float EaseUtil::EasingMethod(float currentTime, float beginValue, float changeValue, float duration, EaseType easeType)
{
    if (size_t(easeType) >= std::size(eases)) return 0;
    double part = duration > 0 ? double(currentTime) / duration : 1;
    return float(beginValue + changeValue * Eased(eases[size_t(easeType)], part));
}

bool ReadField(std::string_view text, EaseType& value)
{
    Ease ease;
    if (!ReadField(text, ease)) return false;
    const Ease* found = std::find(std::begin(eases), std::end(eases), ease);
    if (found == std::end(eases)) return false;  // EaseType has no Back and Elastic
    value = EaseType(found - std::begin(eases));
    return true;
}

std::string WriteField(EaseType value) { return WriteField(eases[size_t(value)]); }

}  // namespace engine
