#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

namespace engine {
struct Sprite;
}

// What trophies, places and shields are worth in the eyes of others: segments with their badges, ranks, rewards.
class RaidGrades {
public:
    using SpritePtr = std::shared_ptr<const engine::Sprite>;

    // Every five segments share a badge and count from I to V.
    struct PlunderGrade {
        int32_t segment = 0;  // 0: below the first, shown like it
        SpritePtr badge;
        std::string numeral;
    };
    static PlunderGrade GetPlunderGrade(int32_t score);
    static PlunderGrade GetPlunderNextGrade(int32_t score, int32_t step);  // so many segments above, if there are
    static int32_t GetDuanIndex(int32_t score);                            // the segment alone

    // For the rewards of a range of places: title and range in words. Empty when no reward begins there.
    static std::array<std::string, 2> GetRankingString(std::pair<int32_t, int32_t> range);
    static SpritePtr GetRankSprite(int32_t place);
    static SpritePtr GetShieldSprite(double seconds);
};
