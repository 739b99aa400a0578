#pragma once
#include <functional>

#include "engine/core/ActionQueue.h"
#include "engine/scene/Component.h"

// The way from worker threads into the game: what they post runs on the main thread, in the order of posting, at the
// latest in the next frame.
class ThreadUtil : public engine::Component {
public:
    ThreadUtil() { updateOrder = -2; }
    ~ThreadUtil() override;

    // From any thread. Before this component exists, and after its end, an action is dropped with an error in the log.
    static void QueueActionToMainThread(std::function<void()> action);

    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

private:
    engine::ActionQueue actions;
};
