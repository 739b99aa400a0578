#include "engine/motion/Skeleton.h"

#include <numbers>
#include <optional>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Area.h"

namespace engine {

COMPONENT(Skeleton)

void Skeleton::Created()
{
    if (!data.empty()) SetData(data);
    if (!play.empty()) Set(0, play, true);
}

void Skeleton::Enabled()
{
    Drawing::Enabled();
    Enter();
    if (previousPoses.empty()) return;
    previousPoses.clear();  // a figure that was hidden shows its present move at once
    ResetPose();
}

void Skeleton::Disabled()
{
    Leave();
    Drawing::Disabled();
}

// The sprite's rectangle, with its pivot as the origin.
static Rect BoxOf(const Sprite& sprite)
{
    const Vec2 size = sprite.Size();
    return {-sprite.pivot.x * size.x, -sprite.pivot.y * size.y, size.x, size.y};
}

void Skeleton::SetData(const std::string& name)
{
    data = name;
    shown = SkeletonData::Load(name);
    tracks.clear();
    mounts.clear();
    previousPoses.clear();
    ResetPose();

    std::optional<Rect> all;
    const std::vector<Affine>& placed = PlaceParts();
    for (size_t i = 0; i < placed.size(); i++) {
        if (!shown->parts[i].sprite) continue;
        const Rect own = BoxOf(*shown->parts[i].sprite);
        for (Vec2 corner : {own.Min(), own.Max(), Vec2(own.x, own.Max().y), Vec2(own.Max().x, own.y)}) {
            const Vec3 at = placed[i].Point(corner);
            all = all.value_or(Rect{at.x, at.y, 0, 0}).Joined({at.x, at.y, 0, 0});
        }
    }
    box = all.value_or(Rect());
}

void Skeleton::ResetPose()
{
    poses.assign(shown->parts.size(), SkeletonData::resting);
    UpdatePose();
}

// ---- time

void Skeleton::Play::SetTime(float seconds)
{
    time = seconds;
    over = false;
    next = 0;
    while (move && next < move->moments.size() && move->moments[next].time < time) next++;
}

Skeleton::Play& Skeleton::Set(int track, std::string_view move, bool loop)
{
    auto play = std::make_shared<Play>();
    play->name = move;
    play->move = shown->Find(move);
    play->loop = loop;
    if (play->move) {
        play->length = play->move->length;
    } else {
        Log::Warning(Format("the skeleton {0} has no move {1}", data, move));
    }
    if (blending > 0 && !tracks.empty()) {
        previousPoses = poses;
        blended = 0;
    }
    tracks[track] = play;
    ResetPose();  // the old move may have moved parts that the new one leaves alone
    return *play;
}

Skeleton::Play* Skeleton::Track(int track) const
{
    auto at = tracks.find(track);
    return at == tracks.end() ? nullptr : at->second.get();
}

void Skeleton::Advance(double seconds)
{
    const auto playing = tracks;  // a copy, because handlers of the events may set other moves
    for (const auto& [track, play] : playing) {
        if (Track(track) == play.get() && !AdvancePlay(*play, seconds * speed)) return;
    }
    if (previousPoses.empty()) return UpdatePose();
    blended += seconds;
    if (blended >= blending) previousPoses.clear();
    ResetPose();  // the previous frame also blended parts that the present move leaves alone
}

// Advances a move and raises the events that are due, in their order. False if an event handler has hidden or destroyed
// the skeleton.
bool Skeleton::AdvancePlay(Play& play, double seconds)
{
    auto isStillSet = [&] {
        return IsActive() &&
               std::any_of(tracks.begin(), tracks.end(), [&](auto& t) { return t.second.get() == &play; });
    };
    if (!play.over) play.time += seconds;
    while (!play.over) {
        const double now = play.time + Time::nearly;
        if (play.move && play.next < play.move->moments.size() && play.move->moments[play.next].time <= now) {
            happened.Raise(play.move->moments[play.next++].name);
        } else if (play.length <= now) {
            play.over = !play.loop || play.length <= Time::nearly;
            play.time = play.over ? play.length : std::max(play.time - play.length, 0.0);
            play.next = 0;
            play.completed.Raise();
            if (isStillSet()) completed.Raise(play.name);
        } else {
            break;
        }
        if (!isStillSet()) break;
    }
    return IsActive();
}

// ---- looks

void Skeleton::UpdatePose()
{
    for (const auto& [track, play] : tracks) {
        if (!play->move) continue;
        for (const SkeletonData::PartCurve& one : play->move->curves) {
            poses[one.part][one.channel] = one.curve.At(float(play->time));
        }
    }
    for (size_t i = 0; i < previousPoses.size(); i++) {
        for (size_t channel = 0; channel < previousPoses[i].size(); channel++) {
            poses[i][channel] = Lerp(previousPoses[i][channel], poses[i][channel], float(blended) / blending);
        }
    }
    if (mounts.empty()) return;
    const Affine fitting = Fitting();
    const std::vector<Affine>& placed = PlaceParts();
    for (const Follower& mount : mounts) {
        if (!mount.node) continue;
        const Affine place = fitting * placed[mount.part];
        mount.node->SetPosition(place.origin);
        mount.node->SetAngles({0, 0, std::atan2(place.x.y, place.x.x) * 180 / std::numbers::pi_v<float>});
    }
}

// Returns the transform of each part in its present pose, from its own coordinates to the figure's.
const std::vector<Affine>& Skeleton::PlaceParts() const
{
    places.clear();
    for (size_t i = 0; i < shown->parts.size(); i++) {
        const SkeletonData::Part& part = shown->parts[i];
        const auto& [x, y, turn, width, height, alpha] = poses[i];
        const Affine own =
            Affine::Make({part.place.x + x, part.place.y + y}, Quaternion::Euler({0, 0, turn}), {width, height, 1});
        places.push_back(part.parent < 0 ? own : places[size_t(part.parent)] * own);
    }
    return places;
}

// The transform from the figure's coordinates to the node's. In the user interface it scales the figure to fit into the
// node's rectangle.
Affine Skeleton::Fitting() const
{
    if (!node->area || box.width <= 0 || box.height <= 0) return {};
    const Rect room = node->area->Local();
    const float scale = std::min(room.width / box.width, room.height / box.height);
    return Affine::Make(room.Middle() - box.Middle() * scale, {}, {scale, scale, 1});
}

Rect Skeleton::LocalBounds() const { return node->area ? node->area->Local() : box; }

void Skeleton::Draw(Painter& painter)
{
    const Affine world = node->World() * Fitting();
    const std::vector<Affine>& placed = PlaceParts();
    for (size_t i = 0; i < placed.size(); i++) {
        const Sprite* sprite = shown->parts[i].sprite.get();
        if (!sprite) continue;
        const Color ink = color.WithAlpha(color.a * poses[i][SkeletonData::Alpha]);
        Paint(painter, sprite->texture.get(), sprite->region, BoxOf(*sprite), world * placed[i], ink);
    }
}

Node* Skeleton::Mount(std::string_view part)
{
    Node* follower = node->Find(part);
    if (!follower) follower = node->AddChild(std::string(part));
    const int number = shown->PartNumber(part);
    if (number < 0) {
        Log::Warning(Format("the skeleton {0} has no part {1}", data, part));
    } else if (std::none_of(mounts.begin(), mounts.end(), [&](const Follower& m) { return m.node == Ref(follower); })) {
        mounts.push_back({size_t(number), follower});
        UpdatePose();
    }
    return follower;
}

bool Skeleton::IsMount(const Node* child) const
{
    return std::any_of(mounts.begin(), mounts.end(), [&](const Follower& m) { return m.node.Get() == child; });
}

}  // namespace engine
