#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

namespace engine {
struct Sprite;
}

// The badges and words for trophies, for places in the ranking and for shields.
class RaidGrades {
public:
    using SpritePtr = std::shared_ptr<const engine::Sprite>;

    // A segment is one of the 35 levels that trophies lead to. Five levels share a badge and are numbered I to V.
    struct PlunderGrade {
        int32_t segment = 0;  // from 1; 0 below the first segment, whose badge is then shown
        SpritePtr badge;
        std::string numeral;
    };
    static PlunderGrade GetPlunderGrade(int32_t score);
    static PlunderGrade GetPlunderNextGrade(int32_t score, int32_t step);  // `step` segments higher, or the last
    static int32_t GetDuanIndex(int32_t score);                            // only the segment

    // The title of the reward for this range of ranks, and the range as a text. Both are empty if no reward has a range
    // that begins at `range.first`.
    static std::array<std::string, 2> GetRankingString(std::pair<int32_t, int32_t> range);
    static SpritePtr GetRankSprite(int32_t place);
    static SpritePtr GetShieldSprite(double seconds);
};
