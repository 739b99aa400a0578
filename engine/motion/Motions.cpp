#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Node.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/RichText.h"

// Tweens that do more than interpolate between two values.
namespace engine {

namespace {

// ---- turns

// The same angles, each from -180 to 180.
Vec3 Signed(Vec3 degrees)
{
    auto near = [](float angle) { return std::remainder(angle, 360.0f); };
    return {near(degrees.x), near(degrees.y), near(degrees.z)};
}

class RotationMotion final : public MotionFrom<Degrees> {
public:
    RotationMotion(Node* node, RotationMode mode, Vec3 end) : node(node), mode(mode), end(end) {}

    void Begin() override
    {
        if (startGiven) return;
        startRotation = node->Rotation();
        start = Signed(node->Angles());
    }
    void Show(double progress) override
    {
        const float part = float(progress);
        switch (mode) {
            case RotationMode::Shortest:
                return node->SetRotation(Slerp(startRotation, Quaternion::Euler(end), part));
            case RotationMode::Full:
                return node->SetAngles(Lerp(start, end, part));
            case RotationMode::Added:
                return node->SetRotation(startRotation * Quaternion::Euler(end * part));
        }
    }
    void From(const Degrees& angles) override
    {
        startGiven = true;
        start = angles;
        startRotation = Quaternion::Euler(angles);
        node->SetRotation(startRotation);
    }
    double Distance() const override
    {
        const Vec3 way = mode == RotationMode::Added ? end : end - start;
        return (mode == RotationMode::Shortest ? Signed(way) : way).Length();
    }

private:
    Node* node;
    RotationMode mode;
    Vec3 start, end;
    Quaternion startRotation;
    bool startGiven = false;
};

// ---- shakes

struct State {
    Random random{1};  // its own series, because the game's random numbers must not depend on visible shakes
};
PerGame<State> S;

class ShakeMotion final : public Motion {
public:
    ShakeMotion(Node* node, const Tweens::Shaking& how) : node(node), how(how) {}

    void Begin() override
    {
        start = node->Position();
        const int count = std::max(how.vibrato, 1);
        offsets.assign(size_t(count) + 1, Vec3());
        for (int i = 1; i < count; i++) {
            const float fade = how.fadeOut ? 1 - float(i - 1) / float(count) : 1;
            const float angle = S().random.Float(-how.randomness, how.randomness);
            const Vec3 offset = how.strength * (i % 2 ? fade : -fade);
            offsets[size_t(i)] = Quaternion::Euler({0, 0, angle}).Turn(offset);
        }
    }
    void Show(double progress) override
    {
        const double at = std::clamp(progress, 0.0, 1.0) * double(offsets.size() - 1);
        const size_t last = std::min(size_t(at), offsets.size() - 2);
        Vec3 place = start + Lerp(offsets[last], offsets[last + 1], float(at - double(last)));
        if (how.snapping && progress > 0 && progress < 1) {
            place = {std::round(place.x), std::round(place.y), std::round(place.z)};
        }
        node->SetPosition(place);
    }

private:
    Node* node;
    Tweens::Shaking how;
    Vec3 start;
    std::vector<Vec3> offsets;
};

// ---- paths

class PathMotion final : public Motion {
public:
    PathMotion(Node* node, const Axes3<Node, Vec3>& position, std::vector<Vec3> points)
        : node(node), position(&position), points(std::move(points))
    {
    }

    void Begin() override
    {
        std::vector<Vec3> line{position->get(*node)};
        for (Vec3 point : points) {
            if (point != line.back()) line.push_back(point);
        }
        // A Catmull-Rom spline needs a point before and after each segment, so both ends are extended straight.
        const size_t last = line.size() - 1;
        auto at = [&](size_t i) {
            if (i == 0) return last > 0 ? line[0] * 2 - line[1] : line[0];
            if (i == last + 2) return last > 0 ? line[last] * 2 - line[last - 1] : line[0];
            return line[i - 1];
        };
        samples = {{line[0], 0}};
        for (size_t piece = 0; piece < last; piece++) {
            const Vec3 a = at(piece), b = at(piece + 1), c = at(piece + 2), d = at(piece + 3);
            for (int i = 1; i <= samplesPerPiece; i++) {
                const float t = float(i) / samplesPerPiece;
                const Vec3 place =
                    (b * 2 + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - a - c * 3 + d) * t) * t) * t) * 0.5f;
                samples.push_back({place, samples.back().way + (place - samples.back().place).Length()});
            }
        }
        samples.back().place = line[last];
    }
    void Show(double progress) override
    {
        const float way = float(std::clamp(progress, 0.0, 1.0) * Distance());
        auto next = std::upper_bound(samples.begin(), samples.end(), way,
                                     [](float w, const Sample& sample) { return w < sample.way; });
        if (next == samples.end()) return position->set(*node, samples.back().place);
        const Sample& before = next[-1];
        position->set(*node, Lerp(before.place, next->place, (way - before.way) / (next->way - before.way)));
    }
    double Distance() const override { return samples.back().way; }

private:
    static constexpr int samplesPerPiece = 10;
    struct Sample {
        Vec3 place;
        float way;  // the distance from the beginning
    };

    Node* node;
    const Axes3<Node, Vec3>* position;
    std::vector<Vec3> points;
    std::vector<Sample> samples;
};

// ---- typed texts

class TypeMotion final : public Motion {
public:
    TypeMotion(Label* label, std::string text) : label(label), text(std::move(text)) {}

    void Begin() override
    {
        label->SetText(text);
        count = int32_t(RichText::Read(text).letters.size());
    }
    void Show(double progress) override
    {
        label->shownLetters = progress >= 1 ? INT32_MAX : Between(0, count, std::max(progress, 0.0));
    }
    double Distance() const override { return count; }

private:
    Label* label;
    std::string text;
    int32_t count = 0;
};

}  // namespace

TweenTo<float> Tweens::To(Group* target, const Opacity& alpha, float end, float seconds)
{
    return To(target, alpha.ofGroup, end, seconds);
}

TweenTo<Degrees> Tweens::To(Node* target, RotationMode mode, const Degrees& end, float seconds)
{
    return TweenTo<Degrees>(Make(target, std::make_unique<RotationMotion>(target, mode, end), seconds));
}

Tween Tweens::Shake(Node* target, float seconds, const Shaking& shaking)
{
    return Make(target, std::make_unique<ShakeMotion>(target, shaking), seconds).Ease(Ease::Linear);
}

Tween Tweens::Type(Label* target, std::string text, float seconds)
{
    return Make(target, std::make_unique<TypeMotion>(target, std::move(text)), seconds);
}

Tween Tweens::Path(Node* target, const Axes3<Node, Vec3>& position, std::vector<Vec3> points, float seconds)
{
    return Make(target, std::make_unique<PathMotion>(target, position, std::move(points)), seconds);
}

}  // namespace engine
