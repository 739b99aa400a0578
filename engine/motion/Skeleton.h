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
#include "engine/scene/Fields.h"

namespace engine {

// An animated figure made of sprites, such as a dragon. SkeletonData describes its parts and its moves; a move may have
// named moments, such as "shoot" in an attack. The moves take the same time and raise the same events without a window.
// In the user interface, the figure is scaled to fit into the node's rectangle.
//     dragon->Set(0, "attack", false).completed.Add(this, [this] { Return(); });
class Skeleton : public Drawing, Moving {
public:
    Skeleton() : Moving(Kind::Skeleton) {}
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Advance(double seconds) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    // Set by templates: the name of the SkeletonData, and a move to repeat from the beginning.
    std::string FIELD(data), FIELD(play);
    float FIELD(speed) = 1;
    float FIELD(blending) = 0;  // seconds in which a figure passes from the pose that it has to the next move

    void SetData(const std::string& name);  // shows another figure; clears all tracks and mounts
    bool Has(std::string_view move) const { return shown->Find(move) != nullptr; }

    // A move that plays on a track. It exists until the track gets another move or is cleared.
    class Play {
    public:
        const std::string& Name() const { return name; }
        float Length() const { return float(length); }
        float Time() const { return float(time); }
        void SetTime(float seconds);  // skips the events of earlier moments
        Event<> completed;            // at the end of each pass

    private:
        friend class Skeleton;
        std::string name;
        const SkeletonData::Move* move = nullptr;
        double length = 0, time = 0;
        bool loop = false, over = false;
        size_t next = 0;  // index of the move's next moment
    };
    // Where two tracks move the same part, the one with the higher number decides. An unknown move is logged and takes
    // no time.
    Play& Set(int track, std::string_view move, bool loop);
    Play* Track(int track) const;  // null when nothing was set there
    void ClearTracks() { tracks.clear(); }
    void ClearTrack(int track) { tracks.erase(track); }
    void ResetPose();  // after ClearTracks, shows the figure as it is without any move

    Event<const std::string&> happened;   // raised at each named moment of a move, with the moment's name
    Event<const std::string&> completed;  // raised at the end of each pass of a move, with the move's name

    // A child node that moves along with a part: a hand to carry things, a mouth to shoot from. Creates the node if
    // there is none of that name.
    Node* Mount(std::string_view part);
    bool IsMount(const Node* child) const;

private:
    bool AdvancePlay(Play& play, double seconds);
    void UpdatePose();
    const std::vector<Affine>& PlaceParts() const;
    Affine Fitting() const;

    std::shared_ptr<const SkeletonData> shown = std::make_shared<SkeletonData>();
    std::map<int, std::shared_ptr<Play>> tracks;
    std::vector<SkeletonData::Pose> poses;          // one for each part
    std::vector<SkeletonData::Pose> previousPoses;  // the poses from which it passes to the present move, else empty
    double blended = 0;                             // seconds since then
    mutable std::vector<Affine> places;             // the result of PlaceParts, which reuses the memory
    Rect box;                                       // bounds of the figure in its resting pose
    struct Follower {
        size_t part;
        Ref<Node> node;
    };
    std::vector<Follower> mounts;
};

}  // namespace engine
