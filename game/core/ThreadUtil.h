#pragma once
#include <functional>

#include "engine/core/ActionQueue.h"
#include "engine/scene/Component.h"

// Runs actions of worker threads on the main thread, in the order in which they were posted, in the next frame at the
// latest.
class ThreadUtil : public engine::Component {
public:
    ThreadUtil() { updateOrder = -2; }
    ~ThreadUtil() override;

    // May be called from any thread. While the scene has no ThreadUtil, the action is dropped, with an error in the
    // log.
    static void QueueActionToMainThread(std::function<void()> action);

    void Created() override;
    void Update() override;

private:
    engine::ActionQueue actions;
};
