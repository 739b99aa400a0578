#include "game/core/ThreadUtil.h"

#include <mutex>

#include "engine/scene/Fields.h"
#include "game/core/Debug.h"

namespace {

// Worker threads may post at any time, even while one game ends and the next begins. So the instance belongs to the
// process, and a lock guards it.
std::mutex lock;
ThreadUtil* instance = nullptr;

}  // namespace

void ThreadUtil::QueueActionToMainThread(std::function<void()> action)
{
    {
        std::lock_guard guard(lock);
        if (instance) return instance->actions.Post(std::move(action));
    }
    Debug::LogError("An action for the main thread was dropped: the scene needs an active node with a ThreadUtil");
}

COMPONENT(ThreadUtil)

void ThreadUtil::Created()
{
    std::lock_guard guard(lock);
    instance = this;
}

ThreadUtil::~ThreadUtil()
{
    std::lock_guard guard(lock);
    if (instance == this) instance = nullptr;
}

void ThreadUtil::Update() { actions.Drain(); }
