#pragma once

namespace engine {

// The base of components that move on by themselves in each frame while their node is active. Animators come first,
// then skeletons, then particles, each kind in the order in which they became active.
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
