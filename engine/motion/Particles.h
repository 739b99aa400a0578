#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Sprite.h"
#include "engine/motion/Amount.h"
#include "engine/motion/Moving.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"

namespace engine {

// A particle emitter, for sparks, smoke or rising stars. Distances are in the node's own units.
class Particles : public Drawing, Moving {
public:
    Particles() : Moving(Kind::Particles) {}
    void Enabled() override;
    void Disabled() override;
    void Advance(double seconds) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::shared_ptr<const Sprite> FIELD(sprite);
    float FIELD(duration) = 1;  // seconds of one pass
    bool FIELD(looping) = true;
    bool FIELD(waits) = false;  // begins only with Play(), not when the node first becomes active
    float FIELD(rate) = 10;     // new particles a second
    int32_t FIELD(burst) = 0;   // additional particles, all at once, at the beginning of each pass
    Amount FIELD(lifetime) = 1;
    Amount FIELD(speed) = 1;
    Amount FIELD(size) = 1;                   // the length of the longer side
    Amount FIELD(spin) = 0;                   // degrees a second
    Curve FIELD(sizeOverLife);                // a factor; without keys the size stays
    std::vector<Color> FIELD(colorOverLife);  // each fades into the next, "#FFFFFF;#FFCC0000"
    float FIELD(radius) = 0;                  // how far from the node particles may begin
    // The direction of flight, and the width of the fan around it, in degrees.
    float FIELD(angle) = 90, FIELD(spread) = 360;
    float FIELD(gravity) = 0;
    bool FIELD(stays) = false;  // particles do not move along with the node, so that they form a trail
    bool FIELD(glows) = false;  // particles are drawn with additive blending

    static void Restart(Node& effect);  // shows the node, and starts all emitters within it without old particles
    void Play();                        // starts at the beginning of a pass
    void Stop() { playing = false; }    // makes no new particles; the present ones live on
    void Clear() { all.clear(); }
    bool IsPlaying() const { return playing; }
    size_t Count() const { return all.size(); }

private:
    struct One {
        Vec2 place, velocity;
        float depth = 0, age = 0, lifetime = 1, size = 1, angle = 0, spin = 0;
    };
    void Make();
    void SpreadAlongTheWay(size_t first);
    // From the particles' coordinates to those of the world.
    Affine Space() const { return stays ? Affine() : node->World(); }
    float SizeOf(const One& one) const;

    std::vector<One> all;
    bool playing = false, begun = false;
    double time = 0;             // seconds since the beginning of the pass
    double due = 0;              // number of particles still to make; the fraction is carried over to the next frame
    std::optional<Vec3> before;  // where the node was in the last frame
};

bool ReadField(std::string_view text, std::vector<Color>& value);
std::string WriteField(const std::vector<Color>& value);

}  // namespace engine
