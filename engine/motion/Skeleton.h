#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Moving.h"
#include "engine/motion/SkeletonData.h"
#include "engine/scene/Drawing.h"

namespace engine {

// A figure of sprites that plays the moves of its data: a dragon that idles, and attacks with a moment called "shoot".
// Without a window it keeps the same time and tells the same events. In a rectangle of the user interface it is as
// large as fits.
//     dragon->Set(0, "attack", false).completed.Add(this, [this] { Return(); });
class Skeleton : public Drawing, Moving {
public:
    Skeleton() : Moving(Kind::Skeleton) {}
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Advance(double seconds) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    // For templates: what it shows, and what it plays over and over from the beginning.
    std::string data, play;
    float speed = 1;

    void SetData(const std::string& name);  // and starts anew
    bool Has(std::string_view move) const { return shown->Find(move) != nullptr; }

    // A move on a track, until the track gets another one.
    class Play {
    public:
        const std::string& Name() const { return name; }
        float Length() const { return float(length); }
        float Time() const { return float(time); }
        void SetTime(float seconds);  // what lies before is not told any more
        Event<> completed;            // at the end of each pass

    private:
        friend class Skeleton;
        std::string name;
        const SkeletonData::Move* move = nullptr;
        double length = 0, time = 0;
        bool loop = false, over = false;
        size_t next = 0;  // of the move's moments
    };
    // Later tracks go before earlier ones where both move the same part. A move that it does not know takes no time.
    Play& Set(int track, std::string_view move, bool loop);
    Play* Track(int track) const;  // null when nothing was set there
    void ClearTracks() { tracks.clear(); }
    void ClearTrack(int track) { tracks.erase(track); }
    void ResetPose();  // as it stands without any move

    Event<const std::string&> happened;   // a move's named moment
    Event<const std::string&> completed;  // a pass of the move of that name

    // A child that goes along with a part: a hand to carry things, a mouth to shoot from.
    Node* Mount(std::string_view part);
    bool IsMount(const Node* child) const;

private:
    bool Tell(Play& play, double seconds);
    void TakePose();
    const std::vector<Affine>& Places() const;
    Affine Fitting() const;

    std::shared_ptr<const SkeletonData> shown = std::make_shared<SkeletonData>();
    std::map<int, std::shared_ptr<Play>> tracks;
    std::vector<SkeletonData::Pose> poses;  // of each part
    mutable std::vector<Affine> places;
    Rect box;  // around the figure at rest
    struct Follower {
        size_t part;
        Ref<Node> node;
    };
    std::vector<Follower> mounts;
};

}  // namespace engine
