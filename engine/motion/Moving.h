#pragma once

namespace engine {

// What goes on by itself while its node is active in the tree. A frame moves all animators first, then the skeletons,
// then the particles, each in the order in which they became active.
class Moving {
public:
    enum class Kind { Animator, Skeleton, Particles };

    virtual ~Moving() = default;
    virtual void Advance(double seconds) = 0;

    static void Step();  // once a frame

protected:
    explicit Moving(Kind kind) : kind(kind) {}
    void Enter();
    void Leave();

private:
    Kind kind;
    bool entered = false;
};

}  // namespace engine
