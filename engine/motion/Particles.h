#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Sprite.h"
#include "engine/motion/Amount.h"
#include "engine/motion/Moving.h"
#include "engine/scene/Drawing.h"

namespace engine {

// One source of particles: sparks, smoke, rising stars. All its settings can be read on a template that never played.
// Distances are in the node's own units.
class Particles : public Drawing, Moving {
public:
    Particles() : Moving(Kind::Particles) {}
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;
    void Advance(double seconds) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::shared_ptr<const Sprite> sprite;
    float duration = 1;  // of a pass, in seconds
    bool looping = true;
    bool waits = false;  // for Play, instead of beginning when its node first becomes active
    float rate = 10;     // new particles a second
    int32_t burst = 0;   // and so many at once at the beginning of each pass
    Amount lifetime = 1;
    Amount speed = 1;
    Amount size = 1;                   // of the longer side
    Amount spin = 0;                   // degrees a second
    Curve sizeOverLife;                // a factor; without keys the size stays
    std::vector<Color> colorOverLife;  // each fades into the next, "#FFFFFF;#FFCC0000"
    float radius = 0;                  // how far from the node they may begin
    float angle = 90, spread = 360;    // the way they fly, and the width of the fan around it, in degrees
    float gravity = 0;
    bool stays = false;  // what was made stays behind when the node moves, as trails do
    bool glows = false;  // adds its light to what lies behind

    void Play();                      // from the beginning of a pass
    void Stop() { playing = false; }  // makes no more; those that live go on
    void Clear() { all.clear(); }
    bool IsPlaying() const { return playing; }
    size_t Count() const { return all.size(); }

private:
    struct One {
        Vec2 place, velocity;
        float depth = 0, age = 0, lifetime = 1, size = 1, angle = 0, spin = 0;
    };
    void Make();
    Affine Space() const { return stays ? Affine() : node->World(); }
    float SizeOf(const One& one) const;

    std::vector<One> all;
    bool playing = false, begun = false;
    double time = 0;  // into the present pass
    double due = 0;   // what has come together of the next particle
};

bool ReadField(std::string_view text, std::vector<Color>& value);
std::string WriteField(const std::vector<Color>& value);

}  // namespace engine
