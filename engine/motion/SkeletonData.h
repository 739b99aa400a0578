#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Sprite.h"
#include "engine/motion/Curve.h"

namespace engine {

// The parts and the moves of a skeleton, read from text. Parts are drawn in the order of their lines; each is placed
// relative to the part that it is indented below. A move has its length in seconds, its named moments, and the keys
// that move the parts:
//     part body 0 0 sprite=dragon_fire
//       part wing 0.2 0.5 sprite=dragon_wing
//       part mouth 0.6 0.3
//     move attack 1 shoot=0.3
//       key body x=0:0;0.3:0.4;1:0 turn=0:0;0.3:-12;1:0
// The keys are x y turn width height alpha, each a curve over the move's seconds.
struct SkeletonData {
    enum Channel { X, Y, Turn, Width, Height, Alpha };
    using Pose = std::array<float, 6>;
    static constexpr Pose resting{0, 0, 0, 1, 1, 1};

    struct Part {
        std::string name;
        int parent = -1;  // index in `parts`; -1 for none
        Vec2 place;
        std::shared_ptr<const Sprite> sprite;  // null for an invisible part, such as the mouth that a shot comes from
    };
    struct Moment {
        double time;
        std::string name;
    };
    struct PartCurve {
        size_t part;
        Channel channel;
        Curve curve;
    };
    struct Move {
        std::string name;
        double length = 0;
        std::vector<Moment> moments;  // sorted by time
        std::vector<PartCurve> curves;
    };
    std::vector<Part> parts;
    std::vector<Move> moves;

    const Move* Find(std::string_view move) const;
    int PartNumber(std::string_view name) const;  // -1 when there is none

    // Reads the file skeletons/NAME. Without such a file the sprite of that name is the whole skeleton, with simple
    // moves called idle, interact and attack. Never null.
    static std::shared_ptr<const SkeletonData> Load(const std::string& name);
    static void Add(const std::string& name, std::string_view text);  // Load(name) then returns this skeleton
    static SkeletonData Read(std::string_view text, const std::string& source);
};

}  // namespace engine
