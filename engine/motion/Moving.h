#pragma once

namespace engine {

// The base of animated components. While they are active, Advance runs in every frame: for animators first, then for
// skeletons, then for particles, each in the order in which they became active.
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
