#include "engine/motion/Particles.h"

#include <numbers>

#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"

namespace engine {

COMPONENT(Particles)

namespace {

constexpr size_t maxParticles = 500;  // of one emitter

struct State {
    Random random{1};  // its own series, because the game's random numbers must not depend on visible particles
};
PerGame<State> S;

}  // namespace

void Particles::Enabled()
{
    Drawing::Enabled();
    Enter();
    before.reset();
    if (!std::exchange(begun, true) && !waits) Play();
}

void Particles::Disabled()
{
    Leave();
    Drawing::Disabled();
}

void Particles::Restart(Node& effect)
{
    effect.SetActive(true);
    for (auto* emitter : effect.GetAllWithin<Particles>()) {
        emitter->Clear();
        emitter->Play();
    }
}

void Particles::Play()
{
    begun = playing = true;
    time = 0;
    due = burst;
}

void Particles::Make()
{
    if (all.size() >= maxParticles) return;
    Random& random = S().random;
    const float part = duration > 0 ? float(time) / duration : 0;
    const float direction = (angle + random.Float(-spread / 2, spread / 2)) * std::numbers::pi_v<float> / 180;
    One one;
    one.place = random.InDisc() * radius;
    one.velocity = Vec2(std::cos(direction), std::sin(direction)) * speed.Choose(random, part);
    one.lifetime = lifetime.Choose(random, part);
    one.size = size.Choose(random, part);
    one.spin = spin.Choose(random, part);
    if (stays) {
        const Affine& world = node->World();
        const Vec3 place = world.Point(one.place);
        one.place = place.XY();
        one.depth = place.z;
        one.velocity = world.Direction(one.velocity).XY();
        one.size *= world.x.Length();
    }
    all.push_back(one);
}

// Moves the newest particles, from `first` on, back along the way of the node in this frame. Otherwise a fast node
// leaves them in heaps.
void Particles::SpreadAlongTheWay(size_t first)
{
    const Vec3 now = node->WorldPosition(), back = before.value_or(now) - now;
    for (size_t i = first; i < all.size(); i++) {
        all[i].place += back.XY() * (float(i - first) / float(all.size() - first));
    }
    before = now;
}

void Particles::Advance(double seconds)
{
    const float step = float(seconds);
    for (One& one : all) {
        one.age += step;
        one.velocity.y -= gravity * step;
        one.place += one.velocity * step;
        one.angle += one.spin * step;
    }
    std::erase_if(all, [](const One& one) { return one.age >= one.lifetime - float(Time::nearly); });
    if (!playing) return;

    const size_t old = all.size();
    due = std::min(due + rate * seconds, double(maxParticles));
    for (; due >= 1 - Time::nearly; due--) Make();
    if (stays) SpreadAlongTheWay(old);
    time += seconds;
    if (time < duration - Time::nearly) return;
    time = 0;
    due += burst;
    playing = looping;
}

// ---- looks

float Particles::SizeOf(const One& one) const
{
    return one.size * (sizeOverLife.Empty() ? 1 : sizeOverLife.At(one.age / one.lifetime));
}

void Particles::Draw(Painter& painter)
{
    const Vec2 own = sprite ? sprite->Size() : Vec2(1, 1);
    const Affine space = Space();
    for (const One& one : all) {
        Color ink = color;
        if (!colorOverLife.empty()) {
            const float at = Clamp01(one.age / one.lifetime) * float(colorOverLife.size() - 1);
            const size_t from = size_t(at), to = std::min(from + 1, colorOverLife.size() - 1);
            ink = ink * Lerp(colorOverLife[from], colorOverLife[to], at - float(from));
        }
        const Vec2 shown = own * (SizeOf(one) / std::max(own.x, own.y));
        const Affine place = Affine::Make({one.place, one.depth}, Quaternion::Euler({0, 0, one.angle}), {1, 1, 1});
        painter.Picture(sprite ? sprite->texture.get() : nullptr, sprite ? sprite->region : Rect(), space * place,
                        {-shown.x / 2, -shown.y / 2, shown.x, shown.y}, ink, glows ? Blend::Add : Blend::Normal);
    }
}

Rect Particles::LocalBounds() const
{
    Rect box{-radius, -radius, 2 * radius, 2 * radius};
    for (const One& one : all) {
        const Vec2 place = stays ? node->ToLocal({one.place, one.depth}).XY() : one.place;
        const float size = SizeOf(one) / (stays ? std::max(node->World().x.Length(), 1e-6f) : 1);
        box = box.Joined({place.x - size / 2, place.y - size / 2, size, size});
    }
    return box;
}

bool ReadField(std::string_view text, std::vector<Color>& value)
{
    std::vector<Color> read;
    for (const std::string& one : text::Split(text, ';')) {
        if (!ReadField(one, read.emplace_back())) return false;
    }
    value = std::move(read);
    return true;
}

std::string WriteField(const std::vector<Color>& value)
{
    std::string text;
    for (const Color& one : value) text += (text.empty() ? "" : ";") + WriteField(one);
    return text;
}

}  // namespace engine
